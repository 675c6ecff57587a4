/*
 * Checks the defaults of the settings, their change events and their storage in the preferences.
 * Start builds a fresh AppSettings on a new scene object, so a second call within a test plays the
 * next run of the program and reads what the first one stored. Values that are only borrowed or
 * temporary must not show up there.
 */
using System.Diagnostics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Settings act at once, outlive the program, and begin with their defaults.</summary>
public sealed class SettingsTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Reading_everything_writes_nothing()
    {
        var settings = Start();
        // Goes by reflection through the properties that have a Value, so a new setting is covered
        // without a change here.
        foreach (var property in typeof(AppSettings).GetProperties())
            if (property.PropertyType.GetProperty("Value") is { } value && property.GetValue(settings) is { } state)
                value.GetValue(state);
        Preferences.Save();
        // The file may be missing altogether, which is just as good as one without these keys.
        Assert.False(File.Exists(Path.Combine(Folders.Persistent, "preferences.json"))
            && File.ReadAllText(Path.Combine(Folders.Persistent, "preferences.json")).Contains("AppSettings"));
        Assert.Equal((12, 0.5f, GridVisibility.Off, TrajectoryVisibility.RelativeToObserver, true),
            (settings.LimitMagnitude.Value, settings.MilkyWayBrightness.Value,
                settings.GridVisible.Value, settings.TrajectoryVisible.Value, settings.OrreryMode.Value));
    }

    [Fact]
    public void A_change_is_told_once_and_stored_by_its_key()
    {
        var settings = Start();
        var told = 0;
        settings.GridVisible.ValueChanged += () => told++;
        settings.GridVisible.Value = GridVisibility.Azimuth;
        // Setting the same value again changes nothing, so it isn't told.
        settings.GridVisible.Value = GridVisibility.Azimuth;
        settings.ArtificialSatellites.Value = SatelliteModeType.Off;
        settings.AgreePolicy.Value = true;
        Assert.Equal(1, told);
        // The keys are spelled as they are stored. A corrected spelling would lose the users'
        // settings.
        Assert.Equal((1, 0, 1),
            (Preferences.Int("AppSettings.GridVisibility"), Preferences.Int("AppSettings.ArtificalSatelites"), Preferences.Int("AppSettings.Policy")));
        Assert.Equal(GridVisibility.Azimuth, Start().GridVisible.Value);
    }

    [Fact]
    public void Damaged_and_unknown_values_do_no_harm()
    {
        Preferences.Set("AppSettings.Brightness", "bright");
        Preferences.Set("AppSettings.DSOMode", 7);
        var settings = Start();
        // Text where a number belongs gives the default, while an enum takes its number as it is,
        // without a check against the names.
        Assert.Equal(0.5f, settings.Brightness.Value);
        Assert.Equal((DSOModeType)7, settings.DSOMode.Value);
    }

    [Fact]
    public void What_a_picture_borrows_is_gone_after_a_crash()
    {
        var settings = Start();
        settings.LimitMagnitude.Value = 8;
        settings.TemporarilyDisableEffects.Value = true;
        var seen = new List<float>();
        settings.LimitMagnitude.ValueChanged += () => seen.Add(settings.LimitMagnitude.Value);
        // Borrowing changes the value and tells the listeners but isn't stored, so the next run
        // reads 8. GiveBack then tells the change back to 8.
        settings.LimitMagnitude.Borrow(3);

        var next = Start();
        Assert.Equal((8, false), (next.LimitMagnitude.Value, next.TemporarilyDisableEffects.Value));

        settings.LimitMagnitude.GiveBack();
        Assert.Equal([3, 8], seen);
    }

    [Fact]
    public void A_process_killed_during_a_capture_leaves_the_users_own_sky()
    {
        var store = Path.Combine(Folders.Persistent, "preferences.json");
        // Starts this same program once more. The variable hands it the path of this test's
        // preferences, so what the killed process leaves is what Start reads below.
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        start.Environment[KilledCapture.Variable] = store;
        // What it leaves behind goes with this test's own folder.
        start.Environment["TMPDIR"] = Folders.Persistent;
        using (var program = Process.Start(start)!)
        {
            // The file shows that the other process has stored something. The second condition
            // ends the waiting if it stops before that.
            while (!File.Exists(store) && !program.HasExited)
                Thread.Sleep(10);
            program.Kill();
            // Kill doesn't wait, and the file should be read only after the process has gone.
            program.WaitForExit();
        }
        var (settings, place) = (Start(), new SceneObject("Place").Add<LocationProvider>());
        Assert.Equal((8, false), (settings.LimitMagnitude.Value, settings.TemporarilyDisableEffects.Value));
        Assert.InRange(settings.Brightness.Value, 0.4f, 1);
        Assert.Equal((35.5, 139.5, "Asia/Tokyo"), (place.CurrentLocation.Latitude, place.CurrentLocation.Longitude, place.TimeZone.Id));
    }

    [Fact]
    public void The_sky_counts_the_light_of_the_place_only_where_it_is_asked_to()
    {
        var settings = Start();
        settings.LightPollution.Value = 0.6f;
        // The stored 0.6 counts only once it is switched on, and until then the estimate is 0.
        Assert.Equal(0, settings.EstimatedLightPollution);
        settings.ConsiderLightPollution.Value = true;
        Assert.Equal(0.6f, settings.EstimatedLightPollution);
    }

    [Fact]
    public void Photos_are_counted_by_their_kind()
    {
        var photos = Start().PhotoActivitySettings(PhotoType.Sky);
        photos.CapturedInCurrentSession++;
        photos.EditedInCurrentSession = 1;
        // Each assignment counts as one opening of the editor, even with an unchanged value, so
        // two of them give 2.
        photos.EditedInCurrentSession = 1;
        Assert.Equal((true, 2), (photos.Captured, photos.EditorOpeningCount));
        Assert.Equal(1, Preferences.Int("AppSettings.PhotoWasCapturedSky_v2"));
        Assert.False(Start().PhotoActivitySettings(PhotoType.AR).Captured);
    }

    [Fact]
    public void Fades_are_over_at_once_while_a_picture_is_taken()
    {
        var settings = Start();
        // SkyInfoState is given no settings, so they have to be registered before it is asked.
        ServiceInitializer.RegisterInstance<ISkySettings>(settings);
        var state = new SkyInfoState();
        Assert.Equal(0.1f, state.AnimationSpeed(0.1f));
        settings.TemporarilyDisableEffects.Value = true;
        // A speed of 1 completes a fade in a single step, whatever speed was wanted.
        Assert.Equal(1, state.AnimationSpeed(0.1f));
    }

    private static AppSettings Start() => new SceneObject("Settings").Add<AppSettings>();
}
