/*
 * Opens two panels by their classes, each given a new state before it opens. Fill first adds the
 * late services and registers both panels, since the handlers fetch them from room.Panels. Both
 * buttons move the counter shown, which picks the object and, in OpenObjects, also decides whether
 * an event takes its place.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel;

/// <summary>Two screens, opened by their class: the objects that belong to a planet or an event, and the events of a planet.</summary>
internal static class ConnectedObjectsViewSample
{
    [Scene("ConnectedObjectsView", "Screens of connected objects and events")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("ConnectedObjectsView", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        var (sky, shown) = (new SampleSky(), 0);
        var calendar = ServiceInitializer.Require<ICalendarDataProvider>();
        calendar.Update();
        room.Panels.RegisterPanel<ConnectedObjectsView>("Menu/ConnectedObjectsView");
        room.Panels.RegisterPanel<ConnectedEventsView>("Menu/ConnectedEventsView");
        SkyObject[] objects = [sky.Objects.SkyObject(SkyObjectType.Planet, BodyId.Saturn)!, sky.Objects.Moon!];
        room.AddButton("Objects", OpenObjects);
        room.AddButton("Events", () =>
        {
            var view = room.Panels.GetPanel<ConnectedEventsView>(load: true)!;
            view.SetState(new ConnectedEventsViewState(new ObjectInfoProvider(objects[shown++ % objects.Length]), (sky.Now, false), NavigationSource.None),
                static () => { });
            view.Open();
        });
        OpenObjects();

        void OpenObjects()
        {
            // The tests below see the counter already raised: calls one and two look for events,
            // call three has 3 % 3 = 0 and shows objects[2 % 2], Saturn. Presses on the other
            // button shift this order.
            var one = objects[shown++ % objects.Length];

            // Two of three times it is an event's turn.
            var events = shown % 3 != 0 ? calendar.GetEvents() : [];
            if (shown % 3 != 0)
                calendar.Update();
            var view = room.Panels.GetPanel<ConnectedObjectsView>(load: true)!;
            // An empty calendar also leads to the object, so the remainder is never taken by zero.
            view.SetState(events.Count > 0
                ? new ConnectedObjectsViewState(events[shown % events.Count], (sky.Now, false), NavigationSource.None)
                : new ConnectedObjectsViewState(one, (sky.Now, false), NavigationSource.None), static () => { });
            view.Open();
        }
    }
}
