using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky.Calendar;

namespace Ostrel;

/// <summary>The card of an event, opened by its class: of the first one in the calendar with more than two objects, or with two.</summary>
internal static class EventInfoCardSample
{
    private const int FewObjects = 2;

    [Scene("EventInfoCard", "The card of an event with several objects")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("EventInfoCard", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        var sky = new SampleSky();
        var calendar = ServiceInitializer.Require<ICalendarDataProvider>();
        calendar.Update();
        room.Panels.RegisterPanel<EventInfoCard>("Menu/EventInfoCard");
        room.AddButton("Open", Open);
        Open();

        void Open()
        {
            // In most years there is none.
            var events = calendar.GetEvents() ?? [];
            var found = events.FirstOrDefault(static it => it.Objects?.Count > FewObjects) ?? events.First(static it => it.Objects?.Count == FewObjects);
            var card = room.Panels.GetPanel<EventInfoCard>(load: true)!;
            card.SetState(new EventInfoCardState(found, (sky.Now, true), NavigationSource.None), static () => { });
            card.Open();
        }
    }
}
