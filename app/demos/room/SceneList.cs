using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>All scenes that show something of their own, by name. One click opens one; Escape or "Close" leads back.</summary>
internal sealed class SceneList : Component
{
    private const float TitleHeight = 52, ButtonHeight = 40, ColumnWidth = 200, Margin = 16, Front = -100;

    // The program, its two halves, and what loads them beside the list.
    private static readonly string[] _others = ["Boot", "Sky", "Interface", "Panels", "Scenes"];

    private BaseInterface _root = null!;
    private SceneObject _list = null!, _names = null!;
    private Scene? _open;
    private ButtonDisabled? _close;
    private bool _isBusy, _hasFailed;

    public static IEnumerable<string> Names => Scenes.Names.Except(_others);

    /// <summary>The one that is shown, as soon as it lives.</summary>
    public Scene? Open => _isBusy ? null : _open;

    public SceneObject Button(string name) => _names.Find(name)!;

    public void AddList(BaseInterface root)
    {
        (_root, _list) = (root, root.SceneObject.AddFilling<Control>("list").SceneObject);
        _list.AddFilling<Sprite>("background", ground =>
        {
            ground.ShowPlain();
            ground.colorTag = "BackgroundColor";
        });
        _names = _list.AddFilling<CardGrid>("names", grid =>
            (grid.BorderMax, grid.WantedWidth, grid.MouseControl) = (new(0, TitleHeight), ColumnWidth, true)).SceneObject;
        _list.AddText("title", "Scenes", "TextColor", "TitleSize", title =>
            (title.Anchor, title.DesignSize, title.BorderMin) = ([BOTH_SIDE, MAX_SIDE], new(0, TitleHeight), new(Margin, 0)));
        foreach (var name in Names)
            AddButton(_names, name, () => Load(name)).DesignSize = new(ColumnWidth, ButtonHeight);
    }

    protected override void OnEnable() => Engine.Failed += NoteFailure;

    protected override void OnDisable()
    {
        Engine.Failed -= NoteFailure;
        HardwareInputManager.BackPressed -= Close;
    }

    private static ButtonDisabled AddButton(SceneObject parent, string title, Action click)
    {
        var button = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", parent, it => it.Anchor = [MIN_SIDE, MAX_SIDE])!;
        button.SceneObject.Name = title;
        button.SetTitle(title);
        button.OnButtonClick = _ => click();
        return button;
    }

    private void Load(string name)
    {
        if (_isBusy || _open != null)
            return;
        (_isBusy, _hasFailed) = (true, false);
        var load = Scenes.Load(name);
        load.Completed += () => Show(load.Scene);
    }

    private void Show(Scene scene)
    {
        (_open, _isBusy) = (scene, false);

        // What it makes later belongs to it too.
        Scenes.Active = scene;
        if (_hasFailed)
        {
            Close();
            return;
        }

        HardwareInputManager.BackPressed += Close;

        // Two roots would both read the mouse: the list sleeps, unless the scene has none.
        var root = scene.Roots.Select(it => it.Get<BaseInterface>()).FirstOrDefault(it => it != null);
        _root.SceneObject.Active = root == null;
        _list.Active = false;
        _close = AddButton((root ?? _root).SceneObject, "Close", Close);
        (_close.Anchor, _close.BorderMin, _close.BorderMax) = ([MAX_SIDE, MAX_SIDE], default, new(Margin, (TitleHeight - ButtonHeight) / 2));
        _close.SceneObject.LocalPosition = new(0, 0, Front);
    }

    private void Close()
    {
        if (_isBusy || _open == null)
            return;
        _isBusy = true;
        HardwareInputManager.BackPressed -= Close;
        _close?.SceneObject.Destroy();
        _close = null;
        _open.Unload().Completed += ShowNames;
    }

    private void ShowNames()
    {
        // They outlive a scene, and the next one wants its own.
        SceneObject.FindAny<ServiceInitializer>()?.SceneObject.Destroy();
        (_root.SceneObject.Active, _list.Active) = (true, true);
        (_open, _isBusy) = (null, false);
    }

    private void NoteFailure(string path, Exception failure) => _hasFailed |= _isBusy;
}
