using System.Collections;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>All scenes that show something of their own, by name. One click opens one; Escape or "Close" leads back.</summary>
internal sealed class SceneList : Component
{
    private const float ButtonHeight = 56, ColumnWidth = 300, Margin = 16, Front = -100;
    private const string Title = "Scenes", NamesLayer = "Names";

    // The program, its two halves and what may stand in their place, and what loads them beside the list.
    private static readonly string[] _others = [BootScene.Name, MainScenes.Sky, MainScenes.Interface, UnansweredScene.Name, Title];

    private readonly List<PanelManager> _panels = [];
    private readonly List<AlertManager> _dialogs = [];
    private BaseInterface _root = null!;
    private SceneObject _list = null!, _names = null!;
    private SpriteText _title = null!;
    private Scene? _open;
    private SceneObject? _wayBack;
    private int _sceneCount;
    private string? _mode;
    private bool _isBusy, _hasFailed;

    public static IEnumerable<string> Names => Scenes.Names.Except(_others);

    /// <summary>The one that is shown, as soon as it stands.</summary>
    public Scene? Open => _isBusy ? null : _open;

    public SceneObject Button(string name) => _names.Find(name)!;

    public void AddList(BaseInterface root)
    {
        (_root, _list) = (root, root.SceneObject.AddFilling<Control>("list").SceneObject);
        AddGround(_list);
        var window = _list.AddFilling<ClippingPanel>("window", panel =>
            (panel.LayerName, panel.BorderMax) = (NamesLayer, new(0, SampleRoom.TitleHeight))).SceneObject;
        _names = window.AddFilling<CardGrid>("names", grid => (grid.WantedWidth, grid.MouseControl) = (ColumnWidth, true)).SceneObject;
        _title = AddTitle(_list, Title);
        foreach (var name in Names)
        {
            var button = SampleRoom.AddButton(_names, name, () => Load(name));
            (button.Anchor, button.DesignSize) = ([MIN_SIDE, MAX_SIDE], new(ColumnWidth, ButtonHeight));
            AddAbout(button.SceneObject, Scenes.About(name));
        }

        window.SetLayer(Layer.Named(NamesLayer));
    }

    /// <summary>Many scenes stand under the drawn sky: what it needs is read and compiled while one still looks for a name.</summary>
    protected override void OnStart()
    {
        SkyResources.Prepare();
        Run(SkyResources.Compile());
    }

    protected override void OnEnable() => Engine.Failed += NoteFailure;

    protected override void OnDisable()
    {
        Engine.Failed -= NoteFailure;
        HardwareInputManager.BackPressed -= GoBack;
    }

    private static void AddGround(SceneObject parent) => parent.AddFilling<Sprite>("background", ground =>
    {
        ground.ShowPlain();
        ground.ColorTag = "BackgroundColor";
    });

    private static SpriteText AddTitle(SceneObject parent, string name) => parent.AddText("title", name, "TextColor", "TitleSize", title =>
        (title.Anchor, title.DesignSize, title.BorderMin) = ([BOTH_SIDE, MAX_SIDE], new(0, SampleRoom.TitleHeight), new(Margin, 0)));

    /// <summary>Whoever looks for "the row with the star" needn't know what its class is called.</summary>
    private static void AddAbout(SceneObject button, string about)
    {
        if (about.Length == 0)
            return;
        var titles = new List<SpriteText>();
        button.All(titles);
        foreach (var title in titles)
            (title.Anchor, title.DesignSize, title.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, 20), new(title.BorderMax.X, 8));
        button.AddText("about", about, "SecondaryTextColor", "CaptionSize", text =>
        {
            text.Anchor = [BOTH_SIDE, MIN_SIDE];
            text.DesignSize = new(0, 16);
            text.BorderMin = new(8, 9);
            text.BorderMax = new(8, 0);
            text.HorizontalAlignment = HorizontalAlignment.Center;
        });
    }

    private void Load(string name)
    {
        if (!_isBusy && _open == null)
            Run(Show(name));
    }

    private IEnumerator Show(string name)
    {
        (_isBusy, _hasFailed, _title.Text) = (true, false, $"Loading {name}");
        (_sceneCount, _mode) = (Scenes.Loaded.Count, Styles.Instance.CurrentModeTag);
        var load = Scenes.Load(name);
        load.Completed += () => Enter(load.Scene);
        yield return load;
        while (!_hasFailed && SceneObject.FindAny<SampleRoom>() is { IsFilled: false })
            yield return null;
        _isBusy = false;
        _title.Text = Title;
        if (!_hasFailed)
            yield break;
        _title.Text = $"{name} can't be shown: the log says why";
        Close();
    }

    private void Enter(Scene scene)
    {
        // What it makes later belongs to it too.
        (_open, Scenes.Active) = (scene, scene);

        // Two roots would both read the mouse: the list sleeps, unless the scene has none.
        var root = scene.Roots.Select(it => it.Get<BaseInterface>()).FirstOrDefault(it => it != null);
        _root.SceneObject.Active = root == null;
        _list.Active = false;
        if (SceneObject.FindAny<SampleRoom>() is { } room)
        {
            room.AddWayBack(Close);
            return;
        }

        HardwareInputManager.BackPressed += GoBack;
        _wayBack = (root ?? _root).SceneObject.AddFilling<Control>("way back", bar =>
            (bar.Anchor, bar.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, SampleRoom.TitleHeight))).SceneObject;
        _wayBack.LocalPosition = new(0, 0, Front);
        if (root != null)
        {
            // All that stands there makes room for the title.
            foreach (var child in root.SceneObject.Children)
                if (child != _wayBack && child.Get<Control>() is { } control and not SpriteBase)
                    control.BorderMax += new Vector2(0, SampleRoom.TitleHeight);
            AddTitle(_wayBack, scene.Name);
            root.RefreshColors();
        }

        SampleRoom.PlaceWayBack(SampleRoom.AddButton(_wayBack, "Close", Close));
    }

    /// <summary>In a scene that has panels and dialogs of its own, Escape closes those first.</summary>
    private void GoBack()
    {
        SceneObject.FindAll(_panels);
        SceneObject.FindAll(_dialogs);
        if (!_panels.Exists(panels => panels.IsAnyOpened || panels.IsAnyAnimating)
            && !_dialogs.Exists(dialogs => dialogs.IsAnyOpened() || dialogs.IsAnyAnimating()))
            Close();
        _panels.Clear();
        _dialogs.Clear();
    }

    private void Close()
    {
        if (!_isBusy && _open != null)
            Run(Leave(_open));
    }

    private IEnumerator Leave(Scene scene)
    {
        _isBusy = true;
        HardwareInputManager.BackPressed -= GoBack;
        _wayBack?.Destroy();
        _wayBack = null;
        yield return scene.Unload();

        // It may have loaded others, which end after it.
        while (Scenes.Loaded.Count > _sceneCount)
            yield return null;

        // They outlive a scene, and the next one wants its own.
        SceneObject.FindAny<ServiceInitializer>()?.SceneObject.Destroy();

        // Nobody is left who could turn the night colours off.
        Styles.Instance.CurrentModeTag = _mode;
        (_root.SceneObject.Active, _list.Active) = (true, true);
        (_open, _isBusy) = (null, false);
    }

    private void NoteFailure(string path, Exception failure) => _hasFailed |= _isBusy;
}
