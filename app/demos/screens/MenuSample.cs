/*
 * Registers the main menu under its template path, loads it, and opens that one instance at the
 * start and by the button.
 */
using System.Collections;
using Ostrel.NoctovaPro;

namespace Ostrel;

/// <summary>The first menu, opened by its class.</summary>
internal static class MenuSample
{
    [Scene("Menu", "The main menu")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("Menu", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        room.Panels.RegisterPanel<MainMenu>("Menu/MenuView");
        var menu = room.Panels.GetPanel<MainMenu>(load: true)!;
        // Set once, before the first opening; the button reopens the menu without a new state.
        menu.SetState(new MainMenuState(NavigationSource.Button, 0), null);
        room.AddButton("Open", menu.Open);
        menu.Open();
    }
}
