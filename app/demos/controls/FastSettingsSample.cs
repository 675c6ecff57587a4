using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The quick settings of the main screen, and the sky that they change. A click on the strip opens them.</summary>
internal static class FastSettingsSample
{
    [Scene("FastSettings", "Quick settings, and what they change")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildUnderSky("FastSettings", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        var immideately = false;
        ServiceInitializer.Require<ISkyCore>().LocationProvider.Borrow(new SampleSky().Now.Location!);
        var settings = TemplateParts.Create<FastSettings>("Templates/MainScreen/QuickSettings", room.Middle, it =>
            it.SceneObject.LocalPosition = new(0, 0, -10))!;

        // The choice of a place is a screen of its own.
        _ = room.Screen;
        room.AddButton("Show", () => settings.Show(immideately, Finish));
        room.AddButton("Hide", () => settings.Hide(immideately, Finish));
        room.AddSwitch("At once", immideately, isOn => immideately = isOn);

        void Finish() => room.Say("TestFastSettings: AnimationComplete");
    }
}
