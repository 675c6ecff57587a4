/*
 * Shows in one list what belongs to an object or a calendar event, and writes in the room what is
 * clicked there. Both buttons lead to Show, which prepares a new state with clock and place and
 * only then hands it to the list. They share the counter shown, so a press on one also moves the
 * other's next pick. EventSource holds the events and renews them when the calendar reports a
 * change.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel;

/// <summary>The objects that belong to another one, or to an event; each button takes the next.</summary>
internal static class ConnectedObjectsSample
{
    private const int Halley = 1202;

    [Scene("ConnectedObjects", "Objects that belong to another one")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("ConnectedObjects", Fill);

    private static void Fill(SampleRoom room)
    {
        var (sky, shown) = (new SampleSky(), 0);
        var place = ServiceInitializer.Require<ISkyCore>().LocationProvider;
        var clock = room.Middle.Add<Sky.TimeProvider>();
        var events = room.Middle.Add<EventSource>();
        SkyObject[] objects =
        [
            sky.Objects.SkyObject(SkyObjectType.Planet, BodyId.Moon)!, sky.Objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(),
            sky.Objects.SkyObject(SkyObjectType.Comet, Halley)!,
        ];
        var list = room.Middle.AddSortedList<ConnectedObjectsList>();
        list.ObjectTimeClicked = (one, when, _) => room.Say("OnTimeClicked: " + sky.Describe(one, when));
        list.ObjectViewInSkyClicked = one => room.Say("OnSelectObject: " + sky.Names.GetTitle(one));
        list.ObjectItemSelected = one => room.Say("OnItemClicked: " + sky.Names.GetTitle(one));
        room.AddButton("Object", ShowObject);
        room.AddButton("Event", () =>
        {
            // Takes what the calendar has at this moment. The count is tested next because a
            // remainder by zero throws; with no events the counter stays where it is.
            events.Refresh();
            if (events.All.Count == 0)
                room.Say("There are no events yet");
            else
                Show(new(events.All[shown++ % events.All.Count], (sky.Now, true), NavigationSource.None));
        });
        ShowObject();

        // Nothing may belong to the Moon, and nobody shall begin with an empty list.
        if (new ObjectInfoProvider(objects[0]).ConnectedObjects.Length == 0)
            ShowObject();

        void ShowObject() => Show(new(objects[shown++ % objects.Length], (sky.Now, true), NavigationSource.None));

        void Show(ConnectedObjectsViewState state)
        {
            state.Init(clock, place);
            room.Say(state.InfoViewProvider.Title);
            list.Init(null);
            list.SetState(state, sky.Now, null, null);
        }
    }

    /// <summary>The calendar, renewed as often as the server has something new.</summary>
    private sealed class EventSource : Component
    {
        private readonly ICalendarDataProvider _calendar = ServiceInitializer.Require<ICalendarDataProvider>();

        public List<CalendarEvent> All { get; private set; } = [];

        public void Refresh()
        {
            // Read before Update: should OnUpdated be called within Update, the newer list it sets
            // isn't overwritten by this older one.
            All = _calendar.GetEvents();
            _calendar.Update();
        }

        protected override void OnCreate()
        {
            // Subscribed before the first Refresh, so that the answer to its Update isn't missed.
            // OnDestroy takes the handler off, or the calendar would go on calling a destroyed
            // component.
            _calendar.CalendarDataUpdated += OnUpdated;
            Refresh();
        }

        protected override void OnDestroy() => _calendar.CalendarDataUpdated -= OnUpdated;

        private void OnUpdated(ICalendarDataProvider provider, bool success, bool notModified)
        {
            // Refresh calls Update again, which can lead back here; the circle ends once a reply
            // fails or has nothing new.
            if (success && !notModified)
                Refresh();
        }
    }
}
