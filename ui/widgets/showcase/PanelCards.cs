/*
 * Sets up a layer above the scene, a manager that opens two panels on it, and a card with a button
 * for each. Build registers the panels by path; the methods marked Resource build their content
 * under the matching paths. When the manager has loaded a panel, Prepare fills it in, and when one
 * has closed, the card writes its name. CardPanels listens for the back key only while panels are
 * in use.
 */
using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Panels that come in from the side or fade in, above everything else. A manager makes them when they are first opened.</summary>
internal static class PanelCards
{
    private const string PanelLayer = "Panels";
    /// <summary>
    /// Part of both the registered path and the Resource path, which adds "Templates/Interface/" in
    /// front. Folder and panel name must stay the same in both, or the manager will not find the
    /// panel.
    /// </summary>
    private const string Folder = "Showcase/";

    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var room = Showcase.AddCard(scene, "Panels", 68);
        // The layer hangs on the topmost parent, so that panels cover the whole interface and not
        // only this card.
        var home = room;
        while (home.Parent != null)
            home = home.Parent;

        // Lists have cameras of their own: what covers them needs one that comes later.
        var layer = home.AddFilling<ClippingPanel>("panels", panel => (panel.LayerName, panel.Depth) = (PanelLayer, 60)).SceneObject;
        layer.LocalPosition = new(0, 0, -100);

        var manager = layer.Add<CardPanels>(it => it.ParentTransform = layer);
        manager.RegisterPanel<SidePanel>(Folder + "Side panel");
        manager.RegisterPanel<FadingPanel>(Folder + "Fading panel");
        // Hooked up before any button can open a panel, so that no panel is loaded without its
        // title, close button and icon.
        manager.OnPanelLoaded += Prepare;
        AddButton(room, 0, "Side panel", manager.Open<SidePanel>);
        AddButton(room, 136, "Fading panel", manager.Open<FadingPanel>);

        var news = room.AddText("news", "None was opened yet", "SecondaryTextColor", "CaptionSize", text =>
            (text.Anchor, text.DesignSize) = ([BOTH_SIDE, MIN_SIDE], new(0, 20)));
        manager.OnPanelDidClose += panel => news.Text = $"{panel.SceneObject.Name}: closed";
        yield break;
    }

    [Resource("Templates/Interface/" + Folder + "Side panel")]
    private static void Side(SceneObject root) => root.AddPanel<SidePanel>(MAX_SIDE);

    [Resource("Templates/Interface/" + Folder + "Fading panel")]
    private static void Fading(SceneObject root) => root.AddPanel<FadingPanel>(BOTH_SIDE);

    private static void Prepare(Panel panel)
    {
        var bar = panel.GetChild<NavigationBar>("bar")!;
        // The bar's controls are read right below, so it has to be initialized first. A control of
        // another kind is skipped by the casts.
        bar.ForceInit();
        (bar.CenterControl as SpriteText)?.Text = panel.SceneObject.Name;
        (bar.LeftControl as Button)?.OnButtonClick = _ => panel.Close();
        panel.SceneObject.Find("content")!.AddIcon("icon", "telescope", "SecondaryTextColor", 48).ColorizeByTag(Styles.Instance.ColorByKey);
        // Comes last so that the icon added just above is moved to the panels' layer along with
        // the rest.
        panel.SceneObject.SetLayer(Layer.Named(PanelLayer));
    }

    private static void AddButton(SceneObject room, float left, string title, Action open)
    {
        var button = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton",
            room, made => (made.Anchor, made.BorderMin) = ([MIN_SIDE, MAX_SIDE], new(left, 0)));
        button?.SetTitle(title);
        button?.OnButtonClick = _ => open();
    }

    /// <summary>Hears Escape as long as a panel can be seen; else it belongs to others.</summary>
    private sealed class CardPanels : PanelManager
    {
        protected override void OnCreate()
        {
            base.OnCreate();
            // Taking the handler off before adding it leaves exactly one, however many panels
            // open; removing one that is not there does nothing. Without this, two open panels
            // would make one key press count twice.
            OnPanelWillOpen += _ =>
            {
                HardwareInputManager.BackPressed -= GoBack;
                HardwareInputManager.BackPressed += GoBack;
            };
            // With two panels in use, closing the first leaves the key here until the second has
            // closed and nothing moves any more.
            OnPanelDidClose += _ =>
            {
                if (!IsAnyOpened && !IsAnyAnimating)
                    HardwareInputManager.BackPressed -= GoBack;
            };
        }

        /// <summary>
        /// The manager may go while a panel is still open, so the handler is taken off here without
        /// asking.
        /// </summary>
        protected override void OnDestroy()
        {
            base.OnDestroy();
            HardwareInputManager.BackPressed -= GoBack;
        }

        private void GoBack() => OnBackButtonPressed();
    }

    private sealed class SidePanel : Panel;

    private sealed class FadingPanel : Panel;
}
