/*
 * Checks how downloaded texts and text experiments override the shipped ones. The constructor
 * points the program at a local TestServer, Serve puts a zip of tables there, and creating a
 * LocalizationModifierInitializer starts the work, which goes on while the stage steps. Results
 * are read through Localization.Localize, and failures through the log. Each further initializer
 * plays another start of the program over the same folder.
 */
using Ostrel.Initializer;
using Ostrel.Server;
using Xunit;

namespace Ostrel.Tests;

public sealed class LocalizationModifierTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly TestServer _server = new();
    private readonly LogLines _log = new();
    private readonly Events _events = new();

    /// <summary>
    /// The server's address must be in edition.json before a test creates an initializer, because
    /// that is where the program learns whom to ask.
    /// </summary>
    public LocalizationModifierTests()
    {
        Dispatcher.Instance!.Ensure();
        Analytics.Instance!.AddAnalytics(_events);
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"serverURL": "{{_server.Address}}"}""");
    }

    /// <summary>
    /// The archive, its etag and the temporary folder lie beside this folder, under its name with
    /// ".zip", ".zip.etag" and "_tmp" added.
    /// </summary>
    private static string Folder => Path.Combine(Paths.PersistentDataPath, "LocalizationModifier");

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void A_corrected_text_stands_as_soon_as_it_has_come()
    {
        // The plain zh table is meant for zh_TW, while zh_CN has its own. The French table cannot
        // be read.
        Serve(("de_main.strings", "\"COMPASS_N\" = \"Nord\";"), ("zh_main.strings", "\"COMPASS_N\" = \"TW\";"),
            ("zh_CN_main.strings", "\"COMPASS_N\" = \"CN\";"), ("fr_main.strings", "broken"));
        _ = new LocalizationModifierInitializer();
        // No frame has passed yet, so the shipped text still stands.
        Assert.Equal("N", Localization.Localize("COMPASS_N", "main", "de"));
        _stage.Until(() => Localization.Localize("COMPASS_N", "main", "de") == "Nord");
        // French falls back to the shipped text because its table is broken, English because the
        // archive has none for it.
        Assert.Equal(("TW", "CN", "N", "N"), (Text("zh_TW"), Text("zh_CN"), Text("fr"), Text("en")));
        // Asking for the broken table again must not log a second error.
        Text("fr");
        Assert.Single(_log.Errors);

        // Somebody has deleted the texts: the archive is still there, and as before.
        Directory.Delete(Folder, recursive: true);
        _ = new LocalizationModifierInitializer();
        _stage.Until(() => Text("de") == "Nord");
        // The second request names the version already held, so the texts have to come back out of
        // the kept archive.
        Assert.Contains("If-None-Match", _server.Requests[1].Headers.Keys);

        static string Text(string language) => Localization.Localize("COMPASS_N", "main", language);
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(0.0)]
    public void A_damaged_archive_changes_nothing_and_is_fetched_again(double kept)
    {
        Directory.CreateDirectory(Folder);
        File.WriteAllText(Path.Combine(Folder, "en_main.strings"), "\"COMPASS_N\" = \"Old\";");
        Serve(("en_main.strings", "\"COMPASS_N\" = \"New\";"));
        var whole = _server.Files[Address].Bytes;
        // 0.5 cuts the archive in half, 0.0 leaves an empty answer.
        _server.Files[Address] = new(whole[..(int)(whole.Length * kept)]);
        _ = new LocalizationModifierInitializer();
        _stage.Until(() => _log.Errors.Count > 0 && !File.Exists(Folder + ".zip"));
        // The etag has to go with the archive. If it stayed, the next request could be answered
        // with "not modified" and there would be nothing to unpack.
        Assert.Equal(("Old", false), (Localization.Localize("COMPASS_N"), File.Exists(Folder + ".zip.etag")));
        // The next start must not meet the temporary folder of this one.
        _stage.Until(() => !Directory.Exists(Folder + "_tmp"));

        _server.Files[Address] = new(whole);
        _ = new LocalizationModifierInitializer();
        _stage.Until(() => Localization.Localize("COMPASS_N") == "New");
    }

    [Fact]
    public void Each_user_keeps_one_wording_of_an_experiment()
    {
        Directory.CreateDirectory(Folder);
        // Only "north" and "east" have a usable variant, the first of each. The 5, the tag with
        // the number 1, the empty list, the entry without a name and the null are there to be
        // passed over.
        File.WriteAllText(Path.Combine(Folder, "experiments.json"), """
            [
              {"experiment": "north", "variants": [{"tables": [{"table": "main", "tags": {"COMPASS_N": "COMPASS_S", "COMPASS_E": "COMPASS_W"}}]}, 5]},
              {"experiment": "east", "variants": [
                {"identifier": "x", "tables": [{"table": "main", "tags": {"COMPASS_E": "COMPASS_SW", "COMPASS_W": 1}}]}, {"tables": 1}]},
              {"experiment": "none", "variants": []}, {"variants": [{}]}, null
            ]
            """);
        // A variant that is there no longer.
        PreferencesEx.SetInt("TextExperimentnorth", 3);
        PreferencesEx.SetInt("TextExperimenteast", 0);
        _ = new LocalizationModifierInitializer();
        // COMPASS_N is sent to COMPASS_S. Both experiments map COMPASS_E, and the later one wins
        // with COMPASS_SW. COMPASS_W keeps its own text, as its mapping is no string.
        Assert.Equal(("S", "SW", "W"), (Localization.Localize("COMPASS_N"), Localization.Localize("COMPASS_E"), Localization.Localize("COMPASS_W")));
        Assert.Equal((0, 0), (PreferencesEx.GetInt("TextExperimentnorth"), PreferencesEx.GetInt("TextExperimenteast")));
        // A variant is reported by its identifier if it has one, as "x", and otherwise by its
        // index, as 0.
        Assert.Equal(["TextExperiment Id=0 Type=north", "TextExperiment Id=x Type=east"], _events.All);
    }

    private static string Address => $"/localizations/{AppIdentifier.ApplicationIdentifier}.zip";

    private void Serve(params (string Name, string Text)[] files) => _server.Files[Address] = new(Archive.Of(files));
}
