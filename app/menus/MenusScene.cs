/*
 * Builds a scene for trying out menus and dialogs from a column of buttons. The services come
 * first, because the menu controllers look up AppSettings, then the root with background, camera
 * and dialogs, and the buttons last. A menu button replaces the panel opened before it, and the
 * others switch the colours or call a dialog.
 */
using System.Collections;
using Ostrel.NoctovaPro.Settings;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The scene "Menus": every menu and a few dialogs at a click, without the sky.</summary>
internal static class MenusScene
{
    private const string Name = "Menus";
    private const float RowHeight = 48;

    [Scene(Name)]
    private static IEnumerator Build(Scene scene)
    {
        // The whole program has these from its start.
        Dispatcher.Instance?.Ensure();
        // Only the access counts; the value is dropped.
        _ = Orientation.Instance;
        // An instance already registered is kept. Without one, the controllers would leave out
        // their settings.
        if (ServiceInitializer.Instance<AppSettings>() == null)
            ServiceInitializer.RegisterInstance(new SceneObject("Settings").Add<AppSettings>());

        var root = BaseInterface.Create<BaseInterface>().SceneObject;
        root.AddFilling<Sprite>("background", background =>
        {
            background.ShowPlain();
            background.colorTag = "BackgroundColor";
        });
        root.Add<OverlayCamera>();
        var dialogs = DialogScene.AddDialogs(root);

        var row = 0;
        Panel? opened = null;
        foreach (var panel in new[] { nameof(MainMenu), nameof(SettingsMenu), nameof(GeneralMenu), nameof(SkyMenu), nameof(ToolsMenu), nameof(CreditsMenu) })
        {
            AddButton(panel, () =>
            {
                // The variable is shared by the menu buttons, so the previous panel goes whichever
                // button opened it.
                opened?.SceneObject.Destroy();
                // MainMenuState serves for each of these menus, since MenuBase reads only the
                // scroll position from it.
                opened = TemplateParts.Create<Panel>($"Templates/Panels/{panel}", root);
                (opened as INavigationPanel)?.SetState(new MainMenuState(NavigationSource.None, 0), () => { });
            });
        }

        AddButton("Night colours", () => Styles.Instance.CurrentModeTag = Styles.Instance.CurrentModeTag == "night" ? "normal" : "night");
        AddButton("Question", () => dialogs.ChangeTimeLocationAlert(_ => { }));
        AddButton("Message", () => dialogs.OrvidError(Orvid.OrvidError.NoSensors, null));
        // Makes the method an iterator, as its return type needs; there is nothing to wait for.
        yield break;

        void AddButton(string title, Action action)
        {
            // The count goes on from call to call: 0, 48, 96 and so on, with 8 added as margin.
            var top = row++ * RowHeight;
            var button = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", root, made =>
                (made.Anchor, made.BorderMin, made.BorderMax) = ([MIN_SIDE, MAX_SIDE], new(8, 0), new(0, top + 8)))!;
            button.SetTitle(title);
            button.OnButtonClick = _ => action();
        }
    }
}
