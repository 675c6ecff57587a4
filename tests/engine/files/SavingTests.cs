using System.Diagnostics;
using System.Text;
using Xunit;

namespace Ostrel.Tests;

public sealed class SavingTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("tavoro").FullName;

    public SavingTests() => Folders.UseProfile(_folder);

    public void Dispose()
    {
        Folders.UseProfile(null);
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void A_killed_process_leaves_whole_files()
    {
        Parallel.For(0, 8, worker =>
        {
            var folder = Path.Combine(_folder, $"{worker}");
            Directory.CreateDirectory(folder);
            var random = new Random(worker);
            for (var kill = 0; kill < 25; kill++)
            {
                var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
                start.Environment[KilledWriter.Variable] = folder;
                using var writer = Process.Start(start)!;
                for (var written = random.Next(1, 4); written > 0; written--)
                    Assert.Equal('.', writer.StandardOutput.BaseStream.ReadByte());
                Thread.SpinWait(random.Next(200_000));
                writer.Kill();
                writer.WaitForExit();

                var letters = File.ReadAllText(Path.Combine(folder, "letters"));
                Assert.Equal(new string(letters[0], KilledWriter.Length), letters);
                var preferences = new Container(Path.Combine(folder, "preferences.json"), writesAtOnce: false);
                Assert.NotNull(preferences.Int("first"));
                Assert.Equal(preferences.Int("first"), preferences.Int("last"));
            }
        });
    }

    [Fact]
    public void Values_come_back_with_their_type()
    {
        Preferences.Set("whole", 3);
        Preferences.Set("share", 3f);
        Preferences.Set("smallest", float.Epsilon);
        Preferences.Set("undefined", float.NaN);
        Preferences.Set("endless", float.NegativeInfinity);
        Preferences.Set("text", "Прага \"骨\"\n");
        Preferences.Set("gone", 1);
        Preferences.Delete("gone");
        Preferences.Forget();

        Assert.Equal(3, Preferences.Int("whole"));
        Assert.Null(Preferences.Float("whole"));
        Assert.Equal(3f, Preferences.Float("share"));
        Assert.Null(Preferences.Int("share"));
        Assert.Equal(float.Epsilon, Preferences.Float("smallest"));
        Assert.Equal(float.NaN, Preferences.Float("undefined"));
        Assert.Equal(float.NegativeInfinity, Preferences.Float("endless"));
        Assert.Equal("Прага \"骨\"\n", Preferences.String("text"));
        Assert.False(Preferences.Has("gone"));
    }

    [Fact]
    public void A_container_is_on_the_disk_at_once_and_apart_from_the_rest()
    {
        Preferences.Named("../widget").Set("place", "Brno");
        Preferences.DeleteAll();
        var other = new Container(Path.Combine(_folder, "preferences...%2Fwidget.json"), writesAtOnce: true);
        Assert.Equal("Brno", other.String("place"));
        Assert.False(Preferences.Has("place"));

        other.Set("place", "Opava");
        Assert.Equal("Opava", Preferences.Named("../widget").String("place"));
    }

    [Theory]
    [InlineData("{\"a\": 1")]
    [InlineData("{\"a\": \"\\ud800\"}")]
    [InlineData("{\"a\": \"\u00ff\"}")]
    [InlineData("{\"\u00ff\": 1}")]
    [InlineData("[]")]
    [InlineData("")]
    public void A_damaged_file_is_put_aside(string content)
    {
        // Latin 1 makes one invalid byte of the last letter.
        var bytes = Encoding.Latin1.GetBytes(content);
        File.WriteAllBytes(Settings, bytes);
        Assert.False(Preferences.Has("a"));
        Preferences.Set("b", 2);
        Preferences.Save();
        Assert.Equal(bytes, File.ReadAllBytes(Settings + ".damaged"));
        Assert.Equal(2, Read().Int("b"));
    }

    [Fact]
    public void Each_damaged_file_is_kept()
    {
        foreach (var content in new[] { "first", "second", "third" })
        {
            File.WriteAllText(Settings, content);
            Read();
        }

        Assert.Equal(["first", "second", "third"], new[] { "", "-2", "-3" }.Select(number => File.ReadAllText($"{Settings}.damaged{number}")));
    }

    [Fact]
    public void Settings_that_an_editor_has_marked_are_read()
    {
        File.WriteAllText(Settings, "{\"a\": 1}", new UTF8Encoding(encoderShouldEmitUTF8Identifier: true));
        Assert.Equal(1, Preferences.Int("a"));
    }

    [Fact]
    public void A_setting_of_an_unknown_kind_costs_no_other()
    {
        File.WriteAllText(Settings, "{\"place\": \"Brno\", \"X\": {\"a\": [1]}}");
        Assert.Equal(("Brno", false), (Preferences.String("place"), Preferences.Has("X")));
        Preferences.Set("b", 2);
        Preferences.Save();
        Assert.Contains("\"a\": [", File.ReadAllText(Settings));
        Assert.False(File.Exists(Settings + ".damaged"));
    }

    [Fact]
    public void A_file_that_is_never_saved_is_told_of_once()
    {
        var (lines, tries) = (new List<string>(), 0);
        void Keep(LogLevel level, string line, string stack) => lines.Add(line);
        Log.Written += Keep;
        var file = new UserFile<string>(Path.Combine(_folder, "full"), Encoding.UTF8.GetString, _ => throw new IOException($"No room for part {++tries}"));
        Assert.False(file.Change(_ => "a") || file.Change(_ => "a") || file.Change(_ => "a"));
        Log.Written -= Keep;
        Assert.Equal((3, 1), (tries, lines.Count));
    }

    /// <summary>The window tells each of them.</summary>
    [Fact]
    public void A_disk_that_has_room_again_and_then_none_is_another_failure()
    {
        var isFull = true;
        var file = new UserFile<string>(Path.Combine(_folder, "x"), Encoding.UTF8.GetString,
            text => isFull ? throw new IOException("No room") : Encoding.UTF8.GetBytes(text));
        file.Change(_ => "a");
        var first = Folders.Failure;
        file.Change(_ => "a");
        Assert.Same(first, Folders.Failure);
        isFull = false;
        Assert.True(file.Change(_ => "a"));
        Assert.Null(Folders.Failure);
        isFull = true;
        file.Change(_ => "a");
        Assert.NotSame(first, Folders.Failure);
        Assert.NotNull(first);
    }

    [Fact]
    public void What_cannot_be_read_is_never_written_over()
    {
        File.WriteAllText(Settings, "{\"a\": 1}");
        using (File.Open(Settings, FileMode.Open, FileAccess.Read, FileShare.None))
        {
            Assert.False(Preferences.Has("a"));
            Preferences.Set("b", 2);
            Preferences.Save();
            Assert.Equal(2, Preferences.Int("b"));
        }

        Assert.Equal("{\"a\": 1}", File.ReadAllText(Settings));
        Preferences.Save();
        Assert.Equal((1, 2), (Read().Int("a"), Read().Int("b")));
    }

    [Fact]
    public void Two_programs_keep_each_others_settings()
    {
        File.WriteAllText(Settings, "{\"old\": 1, \"gone\": 1, \"both\": 1}");
        var (a, b) = (Read(), Read());
        a.Set("of a", 1);
        a.Set("both", 2);
        a.Delete("gone");
        a.Save();
        b.Set("of b", 1);
        b.Save();
        a.Set("later", 1);
        a.Save();
        Assert.Equal((1, null, 2, 1, 1, 1),
            (Read().Int("old"), Read().Int("gone"), Read().Int("both"), Read().Int("of a"), Read().Int("of b"), Read().Int("later")));

        // Each of many at once.
        Parallel.For(0, 8, program =>
        {
            var own = Read();
            for (var i = 0; i < 10; i++)
            {
                own.Set($"{program} {i}", i);
                own.Save();
            }
        });
        var all = Read();
        Assert.All(Enumerable.Range(0, 80), i => Assert.Equal(i % 10, all.Int($"{i / 10} {i % 10}")));
    }

    [Fact]
    public void What_a_killed_process_left_goes_and_what_another_one_writes_stays()
    {
        var (left, held) = (Path.Combine(_folder, ".a.1-1.part"), Path.Combine(_folder, ".b.1-1.part"));
        File.WriteAllText(left, "half");
        using var writer = new FileStream(held, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.Delete);
        writer.WriteByte(1);
        AtomicFile.Write(Path.Combine(_folder, "c"), "whole");
        Assert.Equal((false, true), (File.Exists(left), File.Exists(held)));
    }

    [Fact]
    public void Settings_count_also_where_none_can_be_kept()
    {
        File.WriteAllText(Settings, "{\"language\": \"de\"}");
        // Stands where the program tries to write; the tests may run as root, whom no permission stops.
        var obstacle = Directory.CreateDirectory(Path.Combine(_folder, $".{Environment.ProcessId}.part"));
        Assert.Equal("de", Preferences.String("language"));
        Preferences.Set("language", "fr");
        Preferences.Save();
        var refuge = Folders.Persistent;
        Assert.Equal("fr", Preferences.String("language"));
        Assert.Equal("{\"language\": \"de\"}", File.ReadAllText(Settings));

        Folders.UseProfile(null);
        Assert.False(Directory.Exists(refuge));
        obstacle.Delete();
    }

    private string Settings => Path.Combine(_folder, "preferences.json");

    private Container Read() => new(Settings, writesAtOnce: false);
}
