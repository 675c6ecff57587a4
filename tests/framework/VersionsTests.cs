using Xunit;

namespace Ostrel.Tests;

public sealed class VersionsTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public VersionsTests()
    {
        Paths.StreamingAssetsPath = Path.Combine(Paths.PersistentDataPath, "shipped");
        Directory.CreateDirectory(Paths.StreamingAssetsPath);
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("""{"version": "2.5.1", "gitHash": "abc", "bundleId": "org.example"}""", "2.5.1", "abc", "org.example", true)]
    [InlineData("""{"version": "2.5.1.4", "other": 1}""", "2.5.1.4", "Unknown", "Unknown", true)]
    [InlineData("""{"version": 2}""", "0.0.0", "Unknown", "Unknown", true)]
    [InlineData("""{"version": """, "0.0.0", "Unknown", "Unknown", false)]
    [InlineData("[]", "0.0.0", "Unknown", "Unknown", false)]
    public void The_builds_facts_are_read_as_far_as_they_are_there(string file, string version, string hash, string bundle, bool isInited)
    {
        Ship(file);

        Assert.Equal((version, hash, bundle, isInited), (Versions.Version.ToString(), Versions.GitHash, Versions.BundleId, Versions.IsInited));
    }

    [Theory]
    [InlineData(null, true, "0.0")]
    [InlineData("no version", true, "0.0")]
    [InlineData("2.4", true, "2.4")]
    [InlineData("2.5", false, "2.5")]
    public void A_start_is_new_when_the_last_one_ran_another_version(string? stored, bool isNew, string previous)
    {
        Ship("""{"version": "2.5"}""");
        if (stored is not null)
            Preferences.Set("Version", stored);

        Assert.Equal((isNew, previous), (Versions.IsNewVersionLaunch, Versions.PreviousVersion.ToString()));
        Assert.Equal((isNew, "2.5"), (Versions.IsNewVersionLaunch, Preferences.String("Version")));
    }

    private static void Ship(string versions)
    {
        File.WriteAllText(Path.Combine(Paths.StreamingAssetsPath, "versions.json"), versions);
        Versions.Init();
    }
}
