using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The row of an event; the button goes through all kinds, with two or three bodies that take part.</summary>
internal static class EventCellSample
{
    private static readonly CalendarEventObject[] _bodies = [CalendarEventObject.Sun, new(Sky.SkyObjectType.Planet, 3), CalendarEventObject.Moon];

    [Scene("EventCell", "The row of an event, with its icon and time")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("EventCell", Fill);

    private static void Fill(SampleRoom room)
    {
        var (sky, types, shown) = (new SampleSky(), Enum.GetValues<CalendarEventType>(), 0);
        var words = new DataFormatter(sky.Names);
        var cell = TemplateParts.Create<EventCell>("Templates/Rows/EventCell", room.Middle, it => it.Anchor = [BOTH_SIDE, MAX_SIDE])!;
        cell.TimeClicked = (it, when) => room.Say("OnTimeClicked: " + SampleSky.Describe(it, when));
        cell.ItemSelected = it => room.Say("OnSelectObject: " + it.Type);
        cell.ViewInSkyClicked = it => room.Say("OnFrameClick: " + it.Type);
        room.AddButton("TEST", Next);
        Next();

        void Next()
        {
            List<CalendarEventObject> objects = [_bodies[shown % 3], _bodies[(shown + 1) % 3]];
            if (shown % 3 == 0)
                objects.Add(_bodies[2]);
            var type = types[shown % types.Length];
            var made = new CalendarEvent(type, sky.Now.Jd, sky.Now.Jd + (shown % 2), objects)
            {
                // What happens each day has no name of its own.
                TypeTag = type is >= CalendarEventType.Rise and <= CalendarEventType.AboveHorizon ? null : $"eventType_{type}",
            };
            cell.Init(made, words, sky.Navigator, sky.Objects, sky.Now, "", null);
            shown++;
        }
    }
}
