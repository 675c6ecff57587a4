using System.Collections;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The sheet on which the user says what tonight's list shall hold. Whoever picks a place or a direction on it gets the next ones of a row.</summary>
internal static class VisibleTonightSettingsSample
{
    [Scene("VisibleTonightSettings", "The filter of tonight's list")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("VisibleTonightSettings", Fill);

    private static void Fill(SampleRoom room)
    {
        var (i, cities) = (0, LocationsDB.Instance!.GetLocations());

        // Its parts come alive together.
        var home = room.Middle.AddFilling<Control>("home");
        home.SceneObject.Active = false;
        var settings = TonightSheet.Add(home.SceneObject);
        home.SceneObject.Active = true;
        settings.Displayed = new();
        settings.ParamsChanged += its => room.Say(
            $"OnParamsChanged: Location:{its.Location?.Name} TimeInterval:{its.TimeInterval} Magnitude:{its.Magnitude} "
            + $"Direction:{its.Direction} Vec: {its.DirectionVec}");
        settings.DirectionWanted += () => settings.Params = new(settings.Params!) { Direction = VisibleTonightArea.Direction, DirectionVec = new(i, 3 * i) };
        settings.LocationPicked += completion =>
        {
            completion(City());
            i++;
        };
        room.AddButton("Click", Next);
        room.Resized += () => settings.GetHeight(home);
        Next();

        Location City() => cities[i % cities.Count];

        void Next()
        {
            settings.Params = new(City(), i - 10, (VisibleTonightTimeInterval)(i % 3), (VisibleTonightArea)(i % 2), new(i, 2 * i), Vector2.Zero, null);
            i++;
        }
    }
}
