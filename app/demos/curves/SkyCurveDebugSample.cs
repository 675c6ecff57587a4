using System.Collections;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The curves that bodies draw over days and years, at noon over London. Each button chooses a body, and so does a click in the sky.</summary>
internal static class SkyCurveDebugSample
{
    private static readonly (string Name, SkyObjectType Type, int Number)[] _bodies =
        [("Sun", SkyObjectType.Planet, BodyId.Sun), ("Moon", SkyObjectType.Planet, BodyId.Moon), ("Mars", SkyObjectType.Planet, BodyId.Mars),
            ("Sirius", SkyObjectType.Star, 32349)];

    [Scene("SkyCurveDebug", "Curves that bodies draw over days and years")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildUnderSky("SkyCurveDebug", Fill);

    private static void Fill(SampleRoom room)
    {
        // The preview of a picture is a dialog.
        _ = room.Alerts;
        new SceneObject("CaptureScreenshotManager", room.Root.SceneObject).Add<CaptureScreenshotManager>();

        var (core, sky, selector) = (ServiceInitializer.Require<ISkyCore>(), new SampleSky(), ServiceInitializer.Require<ISelector>());
        core.LocationProvider.Borrow(sky.Now.Location!);
        core.TimeProvider.Jd = TimeUtils.StartOfDay(sky.Now.Jd, sky.Now.TimeZone!) + 0.5;
        room.Widen();
        var panel = TemplateParts.Create<SkyCurveDebugSettings>("Templates/Demos/SkyCurveDebug", room.Middle, it =>
            (it.Anchor, it.BorderMin, it.BorderMax, it.SceneObject.LocalPosition) = ([MIN_SIDE, MAX_SIDE], new(12, 0), new(0, 12), new(0, 0, -10)))!;
        foreach (var (name, type, number) in _bodies)
            room.AddButton(name, () => selector.Select(sky.Objects.SkyObject(type, number)));

        // The middle of the year's curve stands on the equator.
        selector.Select(new Vector2(sky.Objects.Sun!.GetRa(core.TimeProvider.Jd, core.Navigator, topocentric: true), 0), scale: 0, now: false);
        selector.Selection!.SelectedObject = sky.Objects.Sun;
        panel.IsOpen = true;
        panel.DrawButton.OnButtonClick!(panel.DrawButton);
    }
}
