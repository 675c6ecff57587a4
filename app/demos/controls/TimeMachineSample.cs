using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using static Ostrel.AnchorRule;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel;

/// <summary>The time machine on a clock of its own, which ends 500 days before and after now. The sky's clock doesn't move with it.</summary>
internal static class TimeMachineSample
{
    private const double Days = 500;

    [Scene("TimeMachine", "The time machine, with its scale and units")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("TimeMachine", Fill);

    private static void Fill(SampleRoom room)
    {
        // A date is chosen in a dialog.
        _ = room.Alerts;
        var place = ServiceInitializer.Require<ISkyCore>().LocationProvider;
        var clock = new SceneObject("clock", room.Middle).Add<TimeProvider>(it => it.Init(new TimeManager(), () => place.TimeZone));
        (clock.MinJd, clock.MaxJd) = (clock.NowJd - Days, clock.NowJd + Days);
        room.Say($"min: {new AstroDate(clock.MinJd, clock.TimeZone)}");
        room.Say($"max: {new AstroDate(clock.MaxJd, clock.TimeZone)}");
        var machine = TemplateParts.Create<TimeMachine>("Templates/TimeMachine/Card", room.Middle, it => it.Anchor = [CENTER, MAX_SIDE])!;
        machine.TimeProvider = clock;
    }
}
