/*
 * Builds four scenes under the sky in which panels are opened through the navigation of
 * room.Screen. The first offers buttons for PanelA and PanelB and a line that shows the height of
 * the stack. The other three each open one panel, at once and again by a button, through the
 * shared helper Open. That helper takes a function and not a finished state, so each opening gets
 * a state of its own.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky.Calendar;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Four main screens that have nothing but the sky and the buttons of the screens that they open.</summary>
internal static class MainScreenScenes
{
    /// <summary>Two plain screens, from which every way leads on and back.</summary>
    [Scene("MainScreen", "Two plain screens, with ways between")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildUnderSky("MainScreen", static room =>
    {
        const string Sender = "Main Screen";
        room.AddLateServices();
        room.AddButton("Open A", () => room.Screen.Open(new PanelAState(SamplePanel.TextFrom(Sender))));
        room.AddButton("Open B", () => room.Screen.Open(new PanelBState(SamplePanel.TextFrom(Sender))));
        var line = room.Root.Overlay.AddFilling<Sprite>("count", ground =>
        {
            ground.ShowPlain();
            (ground.Anchor, ground.DesignSize, ground.ColorTag) = ([BOTH_SIDE, MIN_SIDE], new(0, 28), "PanelColor");
        });
        var count = line.SceneObject.AddText("text", "", "SecondaryTextColor", "CaptionSize", text => text.BorderMin = new(16, 0));
        // The counter sits on the text's own object and writes to it, so the two live and go
        // together.
        count.SceneObject.Add<StackCount>(it => (it.Text, it.Navigation) = (count, room.Screen.Navigation));
        room.Root.RefreshColors();
    });

    [Scene("MainScreenCalendar", "The calendar over the sky")]
    private static IEnumerator BuildCalendar(Scene scene) => SampleRoom.BuildUnderSky("MainScreenCalendar", static room =>
    {
        room.AddLateServices();
        Open(room, "Calendar", static () => new CalendarPanelState(NavigationSource.Button));
    });

    [Scene("MainScreenSearch", "The search over the sky")]
    private static IEnumerator BuildSearch(Scene scene) => SampleRoom.BuildUnderSky("MainScreenSearch", static room =>
    {
        room.AddLateServices();
        // The calendar is updated before the search opens, as Open shows the panel at once.
        ServiceInitializer.Require<ICalendarDataProvider>().Update();
        Open(room, "Search", static () => new SearchPanelState(NavigationSource.Button));
    });

    [Scene("MainScreenVisibleTonight", "Tonight over the sky")]
    private static IEnumerator BuildTonight(Scene scene) => SampleRoom.BuildUnderSky("MainScreenVisibleTonight", static room =>
    {
        room.AddLateServices();
        // Has to come before Open, for the same reason as in the search scene.
        ServiceInitializer.Require<ICalendarDataProvider>().Update();
        Open(room, "Visible tonight", static () =>
            new VisibleTonightViewState(NavigationSource.Button, DirectionSelectionStatus.None, Vector2.Zero, Vector2.Zero, restoreTime: false));
    });

    /// <summary>At once, and again by a button.</summary>
    private static void Open(SampleRoom room, string title, Func<IPanelState> state)
    {
        // Both the button and the direct call go through Show, which calls the function anew each
        // time.
        room.AddButton(title, Show);
        Show();

        void Show() => room.Screen.Open(state());
    }

    /// <summary>
    /// Compares the height of the stack in each frame instead of listening to navigation events, so
    /// it needs no unsubscribing and misses no kind of move.
    /// </summary>
    private sealed class StackCount : Component
    {
        /// <summary>
        /// Starts at 0, which differs from a stack that holds the main screen, so the first update
        /// already writes "Stack count: 1".
        /// </summary>
        private int _shown;

        public SpriteText Text { get; set; } = null!;
        public NavigationManager Navigation { get; set; } = null!;

        protected override void OnUpdate()
        {
            // The text is made only when the count has changed, which spares a new string in each
            // frame. A navigation that is gone leaves the last text standing.
            if (!Navigation.IsAlive() || _shown == Navigation.OpenedStack.Count)
                return;
            _shown = Navigation.OpenedStack.Count;
            Text.Text = string.Create(CultureInfo.InvariantCulture, $"Stack count: {_shown} (Main Screen / Sky is the first at index 0). ");
        }
    }
}
