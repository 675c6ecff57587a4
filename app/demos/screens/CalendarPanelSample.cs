/*
 * Builds two separate calendar panels straight from the template, both under the same parent,
 * instead of fetching one shared panel by its class. Each has its own button and its own way back.
 * Opening either goes through the local Open, which hands over a fresh state first; the left one
 * is opened at the start.
 */
using System.Collections;
using Ostrel.NoctovaPro;

namespace Ostrel;

/// <summary>Two calendars that know nothing of each other, each with its own button.</summary>
internal static class CalendarPanelSample
{
    [Scene("CalendarPanel", "Two calendars side by side")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("CalendarPanel", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        _ = room.Alerts;
        var home = room.Panels.ParentTransform!;
        var (left, right) = (Make("left"), Make("right"));
        room.AddButton("Left", () => Open(left));
        room.AddButton("Right", () => Open(right));
        room.AddPanelBack(left);
        room.AddPanelBack(right);
        Open(left);

        CalendarPanel Make(string name)
        {
            var panel = TemplateParts.Create<CalendarPanel>("Templates/Panels/CalendarPanel", home)!;
            (panel.SceneObject.Name, panel.SceneObject.Active) = (name, false);
            return panel;
        }

        static void Open(CalendarPanel panel)
        {
            panel.SetState(new CalendarPanelState(NavigationSource.Button), static () => { });
            panel.Open();
        }
    }
}
