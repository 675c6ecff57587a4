/*
 * Measures the interface in three parts, each on a stage of its own, so that none inherits the
 * objects of the one before. MeasureScreens opens each menu over the running sky, then types into
 * the city search and scrolls its list. MeasureDialog loads the interface without the sky and
 * compares frames without a dialog, with one at rest and with a turning drum. CountLeftovers opens
 * and closes everything again and again and prints what exists early and at the end. The limits
 * are printed beside the figures and stop nothing.
 */
using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Menus, the search for a city and the date dialog: how soon they stand, what they cost at rest and in motion, and what they leave behind.</summary>
internal static class MenuBench
{
    /// <summary>
    /// Names that end in Ms hold milliseconds and go to Tell; the others hold nanoseconds for
    /// Measure.Calls, so 3e5 is 0.3 ms and 16.7e6 is 16.7 ms.
    /// </summary>
    private const double OpeningLimitMs = 50, RestLimit = 3e5, TurningLimit = 1e6, KeyLimitMs = 10, ScrollingLimit = 16.7e6;

    public static void Run()
    {
        MeasureScreens();
        MeasureDialog();
        CountLeftovers();
    }

    private static void MeasureScreens()
    {
        using var stage = new Stage { SkipsPictures = true };
        UsualStart.Load();
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);

        // As the program does while it starts.
        EarlyCode.Compile().Join();
        stage.Step(60);
        var navigation = ServiceInitializer.Instance<NavigationManager>()!;
        foreach (var state in Menus())
        {
            var start = Stopwatch.GetTimestamp();
            navigation.Open(state);
            // Laid out at once instead of in the next frame, so that the time covers the opening
            // and the first layout but not the sky, which the next step adds.
            navigation.TopPanel?.RootControl.Layout(navigation.TopPanel.RootControl.Parent);
            Tell($"{state.GetType().Name} opens", Stopwatch.GetElapsedTime(start).TotalMilliseconds, OpeningLimitMs);
            stage.Step();
            Console.WriteLine($"    and its first frame, with the sky and its blurred picture: {Engine.Meter.Milliseconds:0.0} ms");
            Settle();
            var menu = (Control)navigation.TopPanel!;
            // Only the layout is repeated here. No frame is stepped, so neither the sky nor the
            // drawing is part of this figure.
            Measure.Calls("at rest", RestLimit, 100, count => Lay(menu, count));
            navigation.BackToMainScreen();
            Settle();
        }

        navigation.Open(new LocationSearchPanelState(_ => { }, NavigationSource.Button));
        Settle();
        var panel = (LocationSearchPanel)navigation.TopPanel!;
        var (list, longest) = (panel.SearchControl!.LocationList!, 0.0);
        // The text grows, shrinks and becomes empty, so the list has to narrow as well as widen.
        // Only the slowest of the eleven changes is told, as an average would hide a single key
        // that stalls.
        foreach (var text in new[] { "s", "sa", "san", "san ", "san", "sa", "s", "", "x", "xx", "" })
        {
            var start = Stopwatch.GetTimestamp();
            list.OnTextChanged(text);
            panel.Layout(panel.Parent);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // Outside the timed span, so that its cost isn't charged to a key.
            Engine.CollectBetweenFrames();
        }

        Tell("The slowest key in the search for a city", longest, KeyLimitMs);
        // Declared outside the measured code, so the position runs on from round to round: 20,000,
        // 40,000 and so on, and after 70 steps it is 0 again. Consecutive layouts thus never show
        // the same place.
        var at = 0;
        Measure.Calls("All cities fly by", ScrollingLimit, 60, count =>
        {
            for (var i = 0; i < count; i++)
            {
                list.ScrollToPos(at = (at + 20_000) % 1_400_000, false, false);
                panel.Layout(panel.Parent);
            }
        });

        void Settle() => stage.StepUntil(() => !navigation.IsTransitInProgress);
    }

    private static void MeasureDialog()
    {
        using var stage = new Stage(draw: false);
        var dialogs = OpenInterface(stage);
        Measure.Calls("Frames without a dialog", RestLimit, 200, count => stage.Step(count));
        dialogs.SetDateTime(new(TimeUtils.GetNowJD(), new(52.5, 13.4, 40), AstronomyTimeZoneInfo.Utc), true, null, false, null, null);
        stage.Step(60);
        Measure.Calls("with the date dialog at rest", RestLimit, 200, count => stage.Step(count));
        var drum = SceneObject.FindAny<AlertSetDateTime>()!.TimePickView.TimePicker.Minute;
        var index = 0;
        Measure.Calls("with a turning drum", TurningLimit, 200, count =>
        {
            for (var i = 0; i < count; i++)
            {
                // A new target every 20 frames keeps the drum turning. The index runs on through
                // all rounds: a round of 200 frames adds 10 * 25 = 250, so no target is the one
                // before.
                if (i % 20 == 0)
                    drum.ScrollToIndex(index += 25);
                stage.Step();
            }
        });
    }

    /// <summary>All menus and three dialogs, a hundred times.</summary>
    private static void CountLeftovers()
    {
        using var stage = new Stage(draw: false);
        var dialogs = OpenInterface(stage);
        var navigation = ServiceInitializer.Instance<NavigationManager>()!;
        var now = new SkyParams(TimeUtils.GetNowJD(), new(52.5, 13.4, 40), AstronomyTimeZoneInfo.Utc);
        string? before = null;
        for (var i = 0; i <= 100; i++)
        {
            navigation.Open(Menus()[i == 0 ? 0 : i % Menus().Length]);
            stage.StepUntil(() => !navigation.IsTransitInProgress);
            foreach (var open in new Action[]
            {
                () => dialogs.SetDateTime(now, true, null, true, null, null),
                () => dialogs.SetCoordinates(now.Location!, null, null), dialogs.NotificationBellDisabled,
            })
            {
                open();
                stage.Step(20);
                stage.Press(Key.Escape);
                stage.Step(20);
            }

            navigation.BackToMainScreen();
            stage.StepUntil(() => !navigation.IsTransitInProgress);
            // With six menus, at i = 6 each has been open at least once and the first one twice.
            // What is made once at first use is therefore already in this figure, and growth after
            // it comes from the repetition.
            if (i == Menus().Length)
                before = Belongings();
        }

        Console.WriteLine($"  Left after all menus and dialogs once: {before}\n  After a hundred times:                 {Belongings()}");
    }

    private static AlertController OpenInterface(Stage stage)
    {
        // Only these services are started, without those of the sky. They have to exist before the
        // interface scene is loaded.
        new SceneObject("Services").Add<ServiceInitializer>(services => services.Groups =
        [
            new("Ground", "Ostrel.Dispatcher", "Ostrel.Orientation", "Ostrel.Service.Languages",
                "Ostrel.NoctovaPro.Settings.AppSettings", "Ostrel.Effects", "Ostrel.NoctovaPro.NavigationManager"),
        ]);
        Scenes.Load("Interface");
        stage.StepUntil(() => SceneObject.FindAny<InterfaceScript>() != null);
        stage.Step(30);
        return SceneObject.FindAny<AlertController>()!;
    }

    /// <summary>
    /// Each call makes new states, so CountLeftovers opens a fresh one in every pass.
    /// </summary>
    private static IPanelState[] Menus() =>
    [
        new MainMenuState(NavigationSource.Button, 0), new SettingsMenuState(NavigationSource.Menu, 0), new GeneralMenuState(NavigationSource.Menu, 0),
        new SkyMenuState(NavigationSource.Menu, 0), new ToolsMenuState(NavigationSource.Menu, 0), new CreditsMenuState(NavigationSource.Menu),
    ];

    private static void Lay(Control panel, int count)
    {
        for (var i = 0; i < count; i++)
            panel.Layout(panel.Parent);
    }

    private static void Tell(string what, double milliseconds, double limit) => Console.WriteLine($"  {what,-50} {milliseconds,7:0.0} ms  (limit {limit} ms)");

    private static string Belongings()
    {
        var all = new List<Component>();
        SceneObject.FindAll(all);
        return $"{all.Count} components, {Leaks.Count("mesh")} meshes, {Leaks.Count("material")} materials, {Leaks.Count("texture")} textures";
    }
}
