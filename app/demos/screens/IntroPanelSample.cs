/*
 * Opens the intro pages through the navigation as a modal panel. Fill switches the intro setting
 * on and supplies open and back scenarios that ignore where the move starts or ends. A small
 * control in the middle of the room then opens the pages from its first suitable layout pass.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel;

/// <summary>The pages of the first start, over a navigation that knows no other way than down and up again.</summary>
internal static class IntroPanelSample
{
    [Scene("IntroPanel", "The pages of the first start")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildUnderSky("IntroPanel", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        _ = room.Alerts;
        var intro = ServiceInitializer.Require<IIntroSettings>();
        // Opener checks this setting, so without it the pages would not open for a user who has it
        // switched off.
        intro.ShowIntro.Value = true;
        var navigation = room.Screen.Navigation;
        navigation.CreateOpenScenario = static (_, _, _, _) => new OpenModalPanelScenario(null);
        navigation.CreateBackScenario = static (_, _, _, _) => new CloseModalPanelScenario(null);
        room.Middle.AddFilling<Opener>("opener", it => (it.Navigation, it.Settings) = (navigation, intro));
    }

    /// <summary>Opens the pages once.</summary>
    private sealed class Opener : Control
    {
        private bool _opened;

        public NavigationManager Navigation { get; set; } = null!;
        public IIntroSettings Settings { get; set; } = null!;

        public override void OnLayout()
        {
            base.OnLayout();
            // More than one entry on the stack means that a panel is already open over the main
            // screen.
            if (_opened || Navigation.OpenedStack.Count > 1 || !Settings.ShowIntro.Value)
                return;
            // Set before Open, so that a layout pass caused by the opening cannot open the pages a
            // second time.
            _opened = true;
            Navigation.Open(new IntroPanelState());
        }
    }
}
