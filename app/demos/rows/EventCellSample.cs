/*
 * Shows one event at a time in a single row that is filled anew at each press. Next walks through
 * the kinds of CompositeIconsSample, looks for a coming event in the calendar and makes one up
 * with ObjectsOf when there is none. The handlers are set once in Fill and only write what was
 * clicked.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The row of an event; the button goes through all kinds: the next one in the calendar, or a made-up one where that has none.</summary>
internal static class EventCellSample
{
    [Scene("EventCell", "The row of an event, with its icon and time")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("EventCell", Fill);

    private static void Fill(SampleRoom room)
    {
        var (sky, types, shown) = (new SampleSky(), CompositeIconsSample.Types, 0);
        var calendar = ServiceInitializer.Require<ICalendarDataProvider>();
        calendar.Update();
        var words = new DataFormatter(sky.Names);
        var cell = TemplateParts.Create<EventCell>("Templates/Rows/EventCell", room.Middle, it => it.Anchor = [BOTH_SIDE, MAX_SIDE])!;
        cell.TimeClicked = (it, when) => room.Say("OnTimeClicked: " + SampleSky.Describe(it, when));
        cell.ItemSelected = it => room.Say("OnSelectObject: " + it.Type);
        cell.ViewInSkyClicked = it => room.Say("OnFrameClick: " + it.Type);
        room.AddButton("TEST", Next);
        Next();

        void Next()
        {
            var type = types[shown++ % types.Length];
            // An event that began before now is passed over, even if it still lasts. The made-up
            // one gets shown after its increase, so 1 for the first kind; ObjectsOf brings it into
            // range.
            var next = calendar.GetEvents().Find(it => it.Type == type && it.StartDate >= sky.Now.Jd)
                ?? new(type, sky.Now.Jd, sky.Now.Jd, CompositeIconsSample.ObjectsOf(type, shown)) { TypeTag = $"eventType_{type}" };
            cell.Init(next, words, sky.Navigator, sky.Objects, sky.Now, "", null);
        }
    }
}
