using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky.Calendar;

namespace Ostrel;

/// <summary>The card of an event, opened by its class: of the next one in the calendar with more than two objects.</summary>
internal static class EventInfoCardSample
{
    private const int FewObjects = 2;

    [Scene("EventInfoCard", "An event with more than two objects")]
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
            if (calendar.GetEvents()?.FirstOrDefault(static it => it.Objects?.Count > FewObjects) is not { } found)
            {
                room.Say("No event has more than two objects.");
                return;
            }

            var card = room.Panels.GetPanel<EventInfoCard>(load: true)!;
            card.SetState(new EventInfoCardState(found, (sky.Now, true), NavigationSource.None), static () => { });
            card.Open();
        }
    }
}
