/*
 * Drives a NavigationView with numbered tabs and writes its events in the room. Push gives each
 * tab the next number as its key, and Pop, by a click or from the field, takes the key to go back
 * by. The icons come from ElementIcons, which Build names in its InitializerGroup because Fill
 * requires it.
 */
using System.Collections;
using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>
/// The row of tabs that lead back, by itself. A click on one takes it away with all to its right, and so does "Pop" with the key in the field.
/// </summary>
internal static class BreadcrumbsSample
{
    private const int LongestKey = 25;

    [Scene("Breadcrumbs", "The row of tabs that lead back")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build("Breadcrumbs", Fill, InitializerGroup.Of("Icons", typeof(ElementIcons)));

    private static void Fill(SampleRoom room)
    {
        var tabs = TemplateParts.Create<NavigationView>("Templates/Navigation/Tabs", room.Middle)!;
        tabs.ElementClicked += (key, _) => tabs.Pop(key, () => room.Say("POP ANIMATION COMPLETION"));
        tabs.PushEnded += (key, _) => room.Say($"OnPushEnded: key: {key}");
        tabs.PopEnded += key => room.Say($"OnPopEnded: key: {key}");
        var (next, icons) = (0, ServiceInitializer.Require<ElementIcons>());
        Template[] templates = [.. new[] { "sky", "calendar", "search", "list", "location", "menu" }.Select(icons.GetPanelIconTemplate)];
        room.AddButton("PUSH", Push);
        room.AddButton("RESET", () =>
        {
            next = 0;
            tabs.Reset();
        });
        var field = room.AddField("0", LongestKey);
        room.AddButton("Pop", () =>
        {
            // Empty text, letters and numbers too big for an int, which 25 characters allow, are
            // passed over.
            if (!int.TryParse(field.Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var key))
                return;
            tabs.Pop(key, null);
            // The popped key is free again: with tabs 0 to 4, Pop with 2 takes away 2, 3 and 4,
            // and the next push gets 2.
            next = key;
        });
        Push();

        void Push() => tabs.Push(next++, new TestPanelState(templates), () => room.Say("PUSH ANIMATION COMPLETION"));
    }

    /// <summary>Shows another icon each time.</summary>
    private sealed class TestPanelState(Template[] iconTemplates) : IPanelState
    {
        /// <summary>
        /// Drawn at each read, so one state can give different icons; whoever needs the same one
        /// twice must keep it.
        /// </summary>
        public Template? IconTemplate => iconTemplates[RandomSource.Range(0, iconTemplates.Length)];
        public Type? PanelType => null;
        public NavigationSource Source => NavigationSource.None;
    }
}
