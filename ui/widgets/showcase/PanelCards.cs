using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Panels that come in from the side or fade in, above everything else.</summary>
internal static class PanelCards
{
    private const string PanelLayer = "Panels";

    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var room = Showcase.AddCard(scene, "Panels", 44);
        var home = room;
        while (home.Parent != null)
            home = home.Parent;

        // Lists have cameras of their own: what covers them needs one that comes later.
        var layer = home.AddFilling<ClippingPanel>("panels", panel => (panel.layerName, panel.depth) = (PanelLayer, 60)).SceneObject;
        layer.LocalPosition = new(0, 0, -100);
        AddPanel(layer, room, "Templates/Interface/SidePanel", "Side panel", 0);
        AddPanel(layer, room, "Templates/Interface/FullPanel", "Fading panel", 136);
        yield break;
    }

    private static void AddPanel(SceneObject layer, SceneObject room, string template, string title, float left)
    {
        var panel = TemplateParts.Create<Panel>(template, layer, made => made.SceneObject.Active = false);
        if (panel?.GetChild<NavigationBar>("bar") is not { } bar)
            return;
        bar.ForceInit();
        (bar.CenterControl as SpriteText)?.Text = title;
        (bar.LeftControl as Button)?.OnButtonClick = _ => panel.Close();
        panel.SceneObject.Find("content")!.AddIcon("icon", "telescope", "SecondaryTextColor", 48);
        panel.SceneObject.SetLayer(Layer.Named(PanelLayer));
        panel.OnWillOpen += _ => HardwareInputManager.BackPressed += panel.OnBackButtonPressed;
        panel.OnWillClose += _ => HardwareInputManager.BackPressed -= panel.OnBackButtonPressed;

        var button = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton",
            room, made => (made.Anchor, made.BorderMin) = ([MIN_SIDE, MAX_SIDE], new(left, 0)));
        button?.SetTitle(title);
        button?.OnButtonClick = _ => panel.Open();
    }
}
