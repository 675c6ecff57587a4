using Xunit;

namespace Ostrel.Tests;

public sealed class UtilsTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly string _folder = Path.Combine(Paths.PersistentDataPath, "files");

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Moving_replaces_a_file_and_makes_its_folder()
    {
        var (from, to) = (Path.Combine(_folder, "a"), Path.Combine(_folder, "deeper", "b"));
        Assert.True(Utils.WriteAllTextSafe(from, "new"));
        Assert.True(Utils.WriteAllTextSafe(to, "old"));

        Assert.True(Utils.MoveFileSafe(from, to));

        Assert.Equal((null, "new"), (Utils.ReadAllTextSafe(from), Utils.ReadAllTextSafe(to)));
        Assert.False(Utils.MoveFileSafe(from, to));
        Assert.Equal("new", Utils.ReadAllTextSafe(to));
    }

    [Fact]
    public void What_is_called_safe_answers_in_place_of_failing()
    {
        Assert.Null(Utils.ReadAllBytesSafe(null));
        Assert.False(Utils.WriteAllTextSafe("/proc/nothing/here", "text"));
        Assert.True(Utils.DeleteFileSafe(Path.Combine(_folder, "missing")));
        Assert.Null(Utils.LoadTextFromStreamingAssets("missing.json"));
        Assert.Null(Utils.LoadTextFromStreamingAssets("https://example.org/file"));
    }

    [Fact]
    public void What_fails_safely_leaves_one_line_unless_the_file_is_missing()
    {
        using var log = new LogLines();
        Directory.CreateDirectory(_folder);
        Assert.Null(Utils.ReadAllTextSafe(Path.Combine(_folder, "missing", "x")));
        Assert.Null(Utils.ReadAllTextSafe(_folder));
        Assert.StartsWith($"Warning: {_folder}: ", Assert.Single(log.All));
    }

    [Fact]
    public void An_address_cannot_be_told_to_exist()
    {
        var asked = 0;
        Assert.Null(Utils.IsFileExists("file:///somewhere", () => asked++));
        Assert.Equal(0, asked);
        Assert.False(Utils.IsFileExists("", () => asked++));
        Assert.Equal(1, asked);
    }

    [Theory]
    [InlineData(-5, "0.0 b")]
    [InlineData(1024, "1024.0 b")]
    [InlineData(1025, "1.0 kb")]
    [InlineData(1572864, "1.5 mb")]
    [InlineData(1L << 55, "32768.0 tb")]
    public void Sizes(long bytes, string text) => Assert.Equal(text, Utils.GetSizeString(bytes));

    [Theory]
    [InlineData(-12, false, "⁻¹²")]
    [InlineData(0, true, "⁺⁰")]
    [InlineData(int.MinValue, true, "⁻²¹⁴⁷⁴⁸³⁶⁴⁸")]
    public void Superscripts(int value, bool usePlusSign, string text) => Assert.Equal(text, Utils.ConvertToSuperscript(value, usePlusSign));

    [Theory]
    [InlineData("α¹ Cen", "<Alpha>1 Cen")]
    [InlineData("x² Ori", "x2 Ori")]
    [InlineData("Sirius", "Sirius")]
    [InlineData("ς", "ς")]
    [InlineData("", "")]
    public void Letters_of_star_names_are_spoken(string name, string spoken)
    {
        ServiceInitializer.RegisterInstance<ILanguages>(new Marking());

        Assert.Equal(spoken, Utils.LocalizeGreekAndSuperscript(name, false));
    }

    [Fact]
    public void Greek_letters_are_spoken_anywhere()
    {
        ServiceInitializer.RegisterInstance<ILanguages>(new Marking());

        Assert.Equal("<Alpha>-<Beta> and <Alpha>", Utils.LocalizeGreek("α-β and α"));
    }

    private sealed class Marking : ILanguages
    {
        public string? ActiveLanguage => "en";
        public string? SystemLanguage => "en";
        public string Localize(string key, bool useDefault, string table) => table == "name" ? $"<{key}>" : key;
    }

    [Fact]
    public void A_folder_is_copied_with_its_folders_and_looked_through_by_pattern()
    {
        var (from, to) = (Path.Combine(Folders.Persistent, "from"), Path.Combine(Folders.Persistent, "to"));
        Assert.Throws<DirectoryNotFoundException>(() => Utils.DirectoryCopy(from, to, copySubDirs: true));
        Directory.CreateDirectory(Path.Combine(from, "below"));
        foreach (var name in (string[])["b.txt", "a.png", "below/c.txt"])
            File.WriteAllText(Path.Combine(from, name), name);
        Utils.DirectoryCopy(from, to, copySubDirs: false);
        Assert.False(Directory.Exists(Path.Combine(to, "below")));
        Utils.DirectoryCopy(from, to, copySubDirs: true);
        var found = Utils.GetFiles(to, ["*.png", "*.txt"], SearchOption.AllDirectories).Select(file => Path.GetRelativePath(to, file)).ToList();
        Assert.Equal(("a.png", 3), (found[0], found.Count));
        Assert.Contains("below/c.txt", found);
    }

    [Theory]
    [InlineData("Great Red Spot", "red", true)]
    [InlineData("Great Red Spot", "great", true)]
    [InlineData("Great Red Spot", "ed", false)]
    public void A_word_is_found_by_its_beginning(string text, string search, bool isFound) => Assert.Equal(isFound, Utils.SearchFunction(text, search));
}
