namespace Ostrel.NoctovaPro;

/// <summary>The interface as it stands before any screen is opened.</summary>
/// <remarks>
/// What is in front has the smaller z, and is touched first. Lists are drawn after all that stands on the layer "Interface".
/// What must lie over them and over panels stands below "Overlay", on the layer of that name: the tabs that lead back,
/// the round button, notices; and dialogs below "Dialogs", in front of those.
/// </remarks>
internal static class InterfaceRoot
{
    public const string Overlay = "Overlay";
    public const string Dialogs = "Dialogs";

    private const int PictureCount = 3;

    // The sky's picture passes behind the controls of the main screen, a panel's before them.
    private const float BackdropZ = 50;
    internal const float ControlsZ = -35;
    private const float OverlayZ = -1000;
    private const float DialogsZ = -2000;

    [Resource("Templates/InterfaceRoot")]
    private static void Build(SceneObject root)
    {
        root.Layer = Layer.Named("Interface");

        // The first transition must not wait for them.
        foreach (var shader in new[] { "copy+OPAQUE", "blur", "panel-cut+FOCUS" })
            Shader.Find(shader);
        var backdrop = AddBackdrop(root);
        var overlay = AddOverlay(root);
        AddDialogs(root);
        var main = root.AddMainScreen(overlay);
        main.SceneObject.LocalPosition = new(0, 0, ControlsZ);
        var content = root.AddFilling<Control>("Panels");
        var player = AddPlayer(root);
        var guide = Resources.Load<Template>("Templates/Tutorials/Guide")!.Create(overlay, made => made.Get<TutorialGuide>()?.MainScreen = main);
        var photos = Resources.Load<Template>("Templates/Photos/Capture")!.Create(overlay).Get<PhotoAnimationsController>()!;
        new SceneObject("CaptureScreenshotManager", root).Add<CaptureScreenshotManager>();
        var sharing = new SceneObject("Sharing", root).Add<ScreenSharing>();
        (main.Share, main.CanShare) = (sharing.Share, ScreenSharing.CanShare);

        var tabs = Resources.Load<Template>("Templates/Navigation/Tabs")!.Create(overlay).Get<NavigationView>()!;
        root.Add<InterfaceScenarios>(it =>
        {
            (it.MainScreenControls, it.NavigationView, it.Background) = (main, tabs, backdrop);
            (it.PanelCamera, it.SkyPicture) = (player.PanelCamera, player.PlaceholderSprites[0]);
        });
        var shutter = root.AddFilling<ARShutter>("Shutter", it =>
        {
            it.SceneObject.LocalPosition = new(0, 0, BackdropZ);
            it.Sprite = AddPicture(it.SceneObject, "sky", "Materials/Interface/shutter");
            (it.Sprite.UvWidth, it.Sprite.UvHeight) = (1, 1);
        });
        InterfaceScript.Equip(root, it =>
        {
            it.ArShutter = shutter;
            (it.AnimationController, it.RootContent, it.MainScreenControls) = (player, content, main);
            (it.NavigationView, it.PhotoAnimations, it.Guide) = (tabs, photos, guide.Get<TutorialGuide>());
        });
    }

    public static SceneObject AddOverlay(SceneObject root) => AddOver(root, Overlay, OverlayZ);

    public static SceneObject AddDialogs(SceneObject root) => AddOver(root, Dialogs, DialogsZ);

    private static SceneObject AddOver(SceneObject root, string name, float z)
    {
        var over = root.AddFilling<Control>(name).SceneObject;
        (over.Layer, over.LocalPosition) = (Layer.Named(Overlay), new(0, 0, z));
        return over;
    }

    /// <summary>Behind the picture there is always something dark: no panel stands over nothing.</summary>
    public static Backdrop AddBackdrop(SceneObject root) => root.AddFilling<Backdrop>("Backdrop", backdrop =>
    {
        backdrop.SceneObject.LocalPosition = new(0, 0, BackdropZ);
        backdrop.Ground = backdrop.SceneObject.AddFilling<Sprite>("ground", ground =>
        {
            ground.ShowPlain();
            ground.ColorTag = "BackgroundColor";
        });
        backdrop.Picture = AddPicture(backdrop.SceneObject, "picture", "Materials/Interface/picture");
        backdrop.Curtain = AddPicture(backdrop.SceneObject, "curtain", "Materials/Interface/picture");
        backdrop.Picture.SceneObject.LocalPosition = backdrop.Curtain.SceneObject.LocalPosition = new(0, 0, -1);
    });

    /// <summary>With the pictures that it lends, and the camera that takes them.</summary>
    public static AnimationController AddPlayer(SceneObject root) => root.AddFilling<AnimationController>("Transitions", player =>
    {
        var pictures = new Sprite[PictureCount];
        for (var i = 0; i < PictureCount; i++)
        {
            pictures[i] = AddPicture(player.SceneObject, $"picture {i}", "Materials/Interface/panel-cut");
            StripTemplates.AddStrip(pictures[i]);
        }

        (player.PlaceholderSprites, player.PanelCamera) = (pictures, new SceneObject("PanelCamera", player.SceneObject).Add<PanelCamera>());
    });

    private static Sprite AddPicture(SceneObject parent, string name, string material)
    {
        var picture = parent.AddFilling<Sprite>(name, sprite => (sprite.Material, sprite.UvSize) = (Resources.Load<Material>(material), new(1, 1)));
        picture.SceneObject.Active = false;
        return picture;
    }
}
