using Ostrel.Content;
using Xunit;

namespace Ostrel.Tests;

public sealed class StepTests : IDisposable
{
    private static readonly List<string> _ran = [];
    private static bool _fails;
    private readonly string _root = Places.Root;

    public StepTests()
    {
        Places.Root = Directory.CreateTempSubdirectory("tavoro").FullName;
        Write("content/tables/stars.tsv", "Vega");
        _ran.Clear();
        _fails = false;
    }

    public void Dispose()
    {
        Directory.Delete(Places.Root, recursive: true);
        Places.Root = _root;
    }

    [Step("labels", Reads = ["catalogs"], Writes = ["catalogs/labels.txt"])]
    private static void Labels(StepFiles files)
    {
        _ran.Add("labels");
        files.Write("catalogs/labels.txt", File.ReadAllBytes(files.Read("catalogs/stars.txt")));
    }

    [Step("stars", Reads = ["tables/stars.tsv"], Writes = ["catalogs/stars.txt", "catalogs/more"])]
    private static void Stars(StepFiles files)
    {
        _ran.Add("stars");
        var stars = File.ReadAllText(files.Read("tables/stars.tsv"));
        File.WriteAllText(files.Write("catalogs/stars.txt"), stars.ToUpperInvariant());
        if (stars.Length > 4)
            File.WriteAllText(files.Write("catalogs/more/long.txt"), stars);
        if (_fails)
            throw new StepException("no paper left");
    }

    [Fact]
    public void Steps_run_in_order_and_only_when_something_has_changed()
    {
        Assert.Equal(["stars", "labels"], Run());
        Assert.Equal("VEGA", Read("artifacts/content/catalogs/labels.txt"));
        Assert.Empty(Run());

        File.SetLastWriteTimeUtc(Path.Combine(Places.Root, "content/tables/stars.tsv"), DateTime.UnixEpoch);
        Assert.Empty(Run());

        Write("content/tables/stars.tsv", "Capella");
        Assert.Equal(["stars", "labels"], Run());
        Assert.Equal("Capella", Read("artifacts/content/catalogs/more/long.txt"));

        // What is no longer made is gone.
        Write("content/tables/stars.tsv", "Mira");
        Run();
        Assert.False(File.Exists(Path.Combine(Places.Root, "artifacts/content/catalogs/more/long.txt")));

        // In capitals both are the same, so the next step has nothing to do.
        Write("content/tables/stars.tsv", "mira");
        Assert.Equal(["stars"], Run());

        File.Delete(Path.Combine(Places.Root, "artifacts/content/catalogs/labels.txt"));
        Assert.Equal(["labels"], Run());
        Assert.Equal(["stars"], Run("stars"));

        // A damaged file is made anew, though it is still there.
        Write("artifacts/content/catalogs/labels.txt", "MIR?");
        Assert.Equal(["labels"], Run());
    }

    [Fact]
    public void A_step_that_fails_changes_nothing_and_is_tried_again()
    {
        Run();
        Write("content/tables/stars.tsv", "Deneb");
        _fails = true;
        Assert.Equal(1, Workshop.Run([], [typeof(StepTests)]));
        Assert.Equal("VEGA", Read("artifacts/content/catalogs/stars.txt"));

        _fails = false;
        Assert.Equal(["stars", "labels"], Run());
    }

    [Fact]
    public void What_a_step_has_made_goes_with_it()
    {
        Workshop.Run([], [typeof(StepTests), typeof(Former)]);
        var former = Path.Combine(Places.Root, "artifacts/content/notes/former.txt");
        Assert.True(File.Exists(former));
        Assert.Empty(Run());
        Assert.False(File.Exists(former));
    }

    [Fact]
    public void A_step_may_read_only_what_it_names() => Assert.Equal(1, Workshop.Run([], [typeof(Greedy)]));

    private static string[] Run(params string[] named)
    {
        _ran.Clear();
        Workshop.Run(named, [typeof(StepTests)]);
        return [.. _ran];
    }

    private static string Read(string path) => File.ReadAllText(Path.Combine(Places.Root, path));

    private static void Write(string path, string text)
    {
        var full = Path.Combine(Places.Root, path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllText(full, text);
    }

    private static class Former
    {
        [Step("former", Writes = ["notes/former.txt"])]
        private static void Make(StepFiles files) => files.Write("notes/former.txt", [1]);
    }

    private static class Greedy
    {
        [Step("greedy", Reads = ["tables/stars.tsv"])]
        private static void Make(StepFiles files) => files.Read("tables");
    }
}
