using System.Diagnostics;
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

    [Fact]
    public void A_damaged_file_is_put_aside()
    {
        var path = Path.Combine(_folder, "preferences.json");
        File.WriteAllText(path, "{\"a\": 1");
        Assert.False(Preferences.Has("a"));
        Preferences.Set("b", 2);
        Preferences.Save();
        Assert.Equal("{\"a\": 1", File.ReadAllText(path + ".damaged"));
    }
}
