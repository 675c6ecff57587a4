/*
 * Tests the start of the program: RunApplication, placed in a boot scene, loads the listed scenes
 * behind a loading screen, after which the boot scene leaves. Boot loads the scene that Builders
 * declares, takes its two roots by position and configures the component. The nested Screen is the
 * loading control; it stores the completions it is handed, so a test decides by calling Shown and
 * Hidden when showing and hiding are over.
 */
using System.Collections;
using Xunit;

namespace Ostrel.Tests;

public sealed class RunApplicationTests : IDisposable
{
    /// <summary>
    /// Seconds per step, matching the frame rate of 10 asserted during loading: 1 / 10 = 0.1.
    /// </summary>
    private const double LoadingFrame = 0.1;

    private readonly Stage _stage = new(draw: false);
    private readonly LogLines _log = new();
    private Screen _screen = null!;

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    [Theory]
    [InlineData(0.1f, 0.1, 0.4)]
    [InlineData(3f, 3, 3.3)]
    public void Behind_the_loading_screen_the_scenes_arrive_and_the_boot_scene_leaves(float minLoadingTime, double earliest, double latest)
    {
        var boot = Boot(minLoadingTime, "Test A", "Test B");
        Assert.Equal(10, Engine.FrameRate);
        _stage.Step(3, LoadingFrame);
        // Three steps have passed, but as Shown wasn't called yet, the boot scene is still the
        // only one loaded.
        Assert.Single(Scenes.Loaded);

        _screen.Shown();
        var begin = Clock.Real;
        // Gives up after 5 seconds on the clock, so loading that never ends fails the range check
        // below instead of looping forever.
        while (_screen.Hidden is null && Clock.Real < begin + 5)
            _stage.Step(1, LoadingFrame);
        // The upper bound allows three steps of 0.1 beyond the minimum time, as 3 gives 3.3; 1e-6
        // absorbs the rounding of added steps.
        Assert.InRange(Clock.Real - begin, earliest - 1e-6, latest);
        Assert.Equal(60, Engine.FrameRate);
        // Sorting must leave the list as it is, which means that progress never falls.
        Assert.Equal(_screen.Progress.Order(), _screen.Progress);

        _screen.Hidden!();
        _stage.Step(2);
        Assert.False(boot.IsAlive());
        Assert.Equal(["Test A", "Test B"], Scenes.Loaded.Select(scene => scene.Name).Order());
        Assert.Equal("Test A", Scenes.Active.Name);
        Assert.NotNull(SceneObject.FindAny("From A"));
    }

    [Fact]
    public void A_scene_that_is_missing_ends_the_program_with_its_reason()
    {
        Boot(0, "Test A", "Test C");
        _stage.Step();
        _screen.Shown();

        Assert.StartsWith("The scene Test C can't be loaded: ", Assert.Single(_log.Errors));
        Assert.Equal(1, Environment.ExitCode);
        // The exit code belongs to the process that runs the tests, so it must not stay at 1 after
        // this test.
        Environment.ExitCode = 0;
    }

    [Theory]
    [InlineData(null, "first")]
    [InlineData("0.0.0", "regular")]
    [InlineData("1.2", "update")]
    public void The_reports_say_which_start_it_is(string? lastVersion, string launch)
    {
        Paths.StreamingAssetsPath = Paths.PersistentDataPath;
        Versions.Init();
        // "0.0.0" is replaced by the running version, since an attribute can hold only constants;
        // null leaves the setting unwritten, as on a first start.
        if (lastVersion is not null)
            Preferences.Set("Version", lastVersion == "0.0.0" ? Versions.Version.ToString() : lastVersion);
        Dispatcher.Instance!.Ensure();

        Boot(0, "Test A");
        CrashReporterHelper.Log("next");
        _stage.Step(3);

        Assert.EndsWith($"key \"Launch\": \"{launch}\"", File.ReadLines(AnalyticsSdk.LogPath).First());
    }

    private SceneObject Boot(float minLoadingTime, params string[] scenes)
    {
        Dispatcher.Instance!.Ensure();
        _stage.Step();
        var load = Scenes.Load("Test boot");
        _stage.Step();
        // Roots[0] is "Loading" and Roots[1] is "Run", in the order the builder makes them;
        // swapping them there breaks these indexes.
        _screen = load.Scene.Roots[0].Get<Screen>()!;
        load.Scene.Roots[1].Add<RunApplication>(run =>
        {
            run.MinLoadingTime = minLoadingTime;
            run.ScenesToLoad = scenes;
            run.LoadingControlObject = load.Scene.Roots[0];
        });
        return load.Scene.Roots[1];
    }

    private sealed class Screen : Component, ILoadingControl
    {
        /// <summary>
        /// Starts as an empty action, whereas Hidden starts as null so that the waiting loop can
        /// tell whether hiding was asked for.
        /// </summary>
        public Action Shown { get; private set; } = () => { };
        public Action? Hidden { get; private set; }
        public List<float> Progress { get; } = [];

        public void Show(Action completion) => Shown = completion;
        public void Hide(Action completion) => Hidden = completion;
        public void UpdateProgress(float progress) => Progress.Add(progress);
    }

    /// <summary>
    /// No code here calls these methods by name: the Scene attribute ties each to the name it is
    /// loaded by. "Test C" has none, which makes it the missing scene.
    /// </summary>
    private static class Builders
    {
        [Scene("Test boot")]
        private static IEnumerator Boot(Scene scene)
        {
            new SceneObject("Loading").Add<Screen>();
            _ = new SceneObject("Run");
            yield break;
        }

        [Scene("Test A")]
        private static IEnumerator A(Scene scene)
        {
            _ = new SceneObject("From A");
            yield return null;
        }

        [Scene("Test B")]
        private static IEnumerator B(Scene scene)
        {
            yield return null;
            yield return null;
        }
    }
}
