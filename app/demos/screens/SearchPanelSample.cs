/*
 * Shows the search panel alone in a demo scene: it is registered under its class, given a state
 * and opened at once, with a button to open it again.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky.Calendar;

namespace Ostrel;

/// <summary>The search, opened by its class.</summary>
internal static class SearchPanelSample
{
    [Scene("SearchPanel", "The search alone")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("SearchPanel", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        ServiceInitializer.Require<ICalendarDataProvider>().Update();
        room.Panels.RegisterPanel<SearchPanel>("Search/SearchPanel");
        // Loaded here so that it has its state before the first Open.
        room.Panels.GetPanel<SearchPanel>(load: true)!.SetState(new SearchPanelState(NavigationSource.Button), static () => { });
        room.AddButton("Open", room.Panels.Open<SearchPanel>);
        room.Panels.Open<SearchPanel>();
    }
}
