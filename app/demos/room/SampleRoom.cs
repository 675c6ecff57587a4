using System.Collections;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Where one control stands alone, with true objects, to look at and to try: its name above, its buttons, and below the last things it said.</summary>
internal sealed class SampleRoom : Control
{
    public const float TitleHeight = 52;

    private const float ButtonHeight = 40, ButtonWidth = 140, Margin = 16, LineHeight = 20, WidestControl = 640;
    private const int LineCount = 3;

    // Above the interface with its ground, below its pictures.
    private const int ViewOrder = 30;

    private readonly string[] _said = new string[LineCount];
    private CardGrid _buttons = null!;
    private Control _strip = null!, _middle = null!;
    private SpriteText _log = null!;
    private Control? _lines;
    private Action<SampleRoom>? _fill;
    private bool _isUnderSky, _isWide;
    private Scene? _sky;
    private float _width;
    private AlertManager? _alerts;
    private PanelManager? _panels;
    private MainScreen? _screen;

    /// <summary>For controls that want to be told their width.</summary>
    public event Action? Resized;

    /// <summary>The sample stands. Under a drawn sky that takes some frames.</summary>
    public bool IsFilled { get; private set; }

    /// <summary>Points.</summary>
    public float MiddleWidth => _middle.Size(inPoints: true).X;

    public IEnumerable<Control> Buttons => _buttons.SceneObject.Children.Select(it => it.Get<Control>()!);

    /// <summary>Here the control goes.</summary>
    public SceneObject Middle => _middle.SceneObject;

    public SampleInterface Root { get; private set; } = null!;

    /// <summary>The program's dialogs.</summary>
    public AlertManager Alerts => _alerts ??= AddAlerts();

    /// <summary>For panels that are opened by their class. They cover the whole sample; Escape closes them.</summary>
    public PanelManager Panels => _panels ??= AddPanels();

    /// <summary>Opens whole screens over the sample, as the program does over its main screen.</summary>
    public MainScreen Screen => _screen ??= MainScreen.AddTo(Root);

    /// <summary>For a scene that shows what needs the running sky: all services, and a sky in which nothing is drawn.</summary>
    /// <param name="fill">Called once everything is there.</param>
    public static IEnumerator BuildOverSky(string name, Action<SampleRoom> fill)
    {
        AddServices([.. StartUp.Groups]);
        SkyScene.BuildGround();
        return Build(name, fill);
    }

    /// <summary>For a scene that belongs to the sky itself: with all that the program draws there, and nothing before it but title and buttons.</summary>
    /// <inheritdoc cref="BuildOverSky"/>
    public static IEnumerator BuildUnderSky(string name, Action<SampleRoom> fill)
    {
        AddServices([.. StartUp.Groups]);
        Add(name, fill, isUnderSky: true);
        yield break;
    }

    /// <summary>For a scene that shows what needs no service, or those alone that it names.</summary>
    public static IEnumerator Build(string name, Action<SampleRoom> fill, params InitializerGroup[] services)
    {
        if (services.Length > 0)
            AddServices(services);
        Dispatcher.Instance?.Ensure();
        _ = Orientation.Instance;
        Add(name, fill, isUnderSky: false);
        yield break;
    }

    /// <summary>Also for scenes without a room. Services live as long as their scene, so that it begins the same each time.</summary>
    public static void AddServices(params InitializerGroup[] groups)
    {
        if (groups.Length == StartUp.Groups.Count)
            StartUp.Prepare();
        new SceneObject("Services").Add<ServiceInitializer>(services => services.Groups = [.. groups]);
    }

    public ButtonDisabled AddButton(string title, Action click)
    {
        var button = AddButton(_buttons.SceneObject, title, click);
        (button.Anchor, button.DesignSize) = ([MIN_SIDE, MAX_SIDE], new(ButtonWidth, ButtonHeight));

        // All have room for the longest name.
        if (button.GetChildRecursively<SpriteText>("title") is { } text)
            _buttons.WantedWidth = Math.Max(_buttons.WantedWidth, text.GetTextSizeSimple(title).X + Margin);
        return button;
    }

    /// <summary>For a panel that is one of several of its class: Escape closes it too.</summary>
    public void AddPanelBack(Panel panel) => Root.AddBack(() =>
    {
        if (!Root.Home.IsRunning || panel.IsClosed)
            return false;
        panel.OnBackButtonPressed();
        return true;
    });

    /// <summary>At the right of the title: the way back for the mouse.</summary>
    public void AddWayBack(Action leave)
    {
        Root.Leave = leave;
        PlaceWayBack(AddButton(SceneObject, "Close", leave));
    }

    /// <summary>For what wants all of the window below the title, and says nothing.</summary>
    public void Widen()
    {
        _isWide = true;
        _log.SetActive(false);
    }

    /// <summary>Shows what stands on a layer of its own and is no control, a unit a pixel, with the origin in the middle of the window.</summary>
    /// <param name="ground">None to see what was drawn before.</param>
    public Camera AddPicture(string layer, Color? ground = null)
    {
        Widen();
        var camera = Middle.AddFilling<ClippingPanel>(layer, panel => panel.LayerName = layer).ClippingCamera!;
        if (ground is { } color)
            (camera.Clear, camera.Background) = (Clear.Color, color);
        camera.SceneObject.Add<RedLight>();
        return camera;
    }

    /// <summary>Looks at a layer in perspective, in the middle of the room or in a part of it.</summary>
    /// <param name="part">Of the middle's width: where it begins, and how much it takes.</param>
    public Camera AddView(Layer layer, Color ground, (float From, float Share)? part = null)
    {
        Widen();
        var camera = new SceneObject("Camera " + layer).Add<Camera>();
        camera.Layers.Add(layer);
        (camera.Order, camera.Background) = (ViewOrder, ground);
        var (from, share) = part ?? (0, 1);
        AddPlacing((middle, size) => camera.Area = ClippingPanel.ScreenClipping(
            middle + new Vector2(MathF.Round(size.X * (from + ((share - 1) / 2))), 0), size with { X = MathF.Round(size.X * share) }));
        return camera;
    }

    /// <summary>For what has no layout of its own.</summary>
    /// <param name="place">Gets the middle of the room, from that of the window, and its size in pixels: once they are known, and whenever they have
    /// changed.</param>
    public void AddPlacing(Action<Vector2, Vector2> place) => Middle.AddFilling<Placing>("placing", it => it.Place = place);

    /// <summary>A text field among the buttons.</summary>
    public EditText AddField(string text, int mostLetters)
    {
        var field = TemplateParts.Create<EditText>("Templates/Interface/TextField", _buttons.SceneObject, it =>
            (it.Anchor, it.DesignSize) = ([MIN_SIDE, MAX_SIDE], new(ButtonWidth, ButtonHeight)))!;
        (field.MaxCharacters, field.Text) = (mostLetters, text);
        return field;
    }

    /// <summary>Reminders, favourites, search: all that the program starts once its sky stands.</summary>
    public void AddLateServices() => SceneObject.FindAny<ServiceInitializer>()!.Initialize(StartUp.AfterTheSky);

    /// <summary>In the room and in the log.</summary>
    public void Say(string line)
    {
        Log.Info(line);
        Show(line);
    }

    /// <summary>As an error, for what wants to be one. It isn't.</summary>
    public void SayError(string line)
    {
        Log.Error(line);
        Show(line);
    }

    public override void OnLayout()
    {
        var strip = _buttons.SceneObject.Children.Count > 0 ? _buttons.ContentHeight : 0;
        (_strip.DesignSize, _strip.BorderMax) = (new(0, strip), new(0, TitleHeight));
        var side = _isWide ? 0 : Math.Max(0, (Size(inPoints: true).X - WidestControl) / 2);
        (_middle.BorderMin, _middle.BorderMax) = (new(side, _isWide ? 0 : (LineCount * LineHeight) + Margin), new(side, TitleHeight + strip));
        if (_width == MiddleWidth)
            return;
        _width = MiddleWidth;
        WriteLines();
        Resized?.Invoke();
    }

    internal static void PlaceWayBack(Control button) => (button.Anchor, button.DesignSize, button.BorderMax) =
        ([MAX_SIDE, MAX_SIDE], new(100, ButtonHeight), new(Margin, (TitleHeight - ButtonHeight) / 2));

    internal static ButtonDisabled AddButton(SceneObject parent, string title, Action click)
    {
        var button = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", parent)!;
        button.SceneObject.Name = title;
        button.SetTitle(title);
        button.OnButtonClick = _ => click();
        return button;
    }

    protected override void OnStart()
    {
        if (_isUnderSky)
            Run(FillWhenSkyStands());
        else
            Fill();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _sky?.Unload();
    }

    private static void Add(string name, Action<SampleRoom> fill, bool isUnderSky)
    {
        var root = SampleInterface.Create();
        if (!isUnderSky)
            root.Home.SceneObject.AddFilling<Sprite>("background", ground =>
            {
                ground.ShowPlain();
                ground.ColorTag = "BackgroundColor";
            });
        root.Home.SceneObject.AddFilling<SampleRoom>("room", room => (room.Root, room._fill, room._isUnderSky) = (root, fill, isUnderSky)).AddParts(name);
    }

    private void AddParts(string name)
    {
        if (_isUnderSky)
        {
            // Words can be read over it at any hour.
            AddSurface(SceneObject, MAX_SIDE, TitleHeight);
            _lines = AddSurface(SceneObject, MIN_SIDE, LineCount * LineHeight + Margin);
            _lines.SetActive(false);
        }

        SceneObject.AddText("title", name, "TextColor", "TitleSize", title =>
            (title.Anchor, title.DesignSize, title.BorderMin, title.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, TitleHeight), new(Margin, 0), new(132, 0)));
        _middle = SceneObject.AddFilling<Control>("middle");
        _strip = SceneObject.AddFilling<Control>("strip", strip => strip.Anchor = [BOTH_SIDE, MAX_SIDE]);
        AddSurface(_strip.SceneObject, BOTH_SIDE, 0);
        _buttons = _strip.SceneObject.AddFilling<CardGrid>("buttons", strip => strip.WantedWidth = ButtonWidth);
        _log = SceneObject.AddText("log", "", "SecondaryTextColor", "CaptionSize", log =>
        {
            (log.Anchor, log.DesignSize, log.Multiline) = ([BOTH_SIDE, MIN_SIDE], new(0, LineCount * LineHeight), true);
            (log.BorderMin, log.BorderMax) = (new(Margin, 8), new(Margin, 0));
        });
    }

    private static Sprite AddSurface(SceneObject parent, AnchorRule side, float height) => parent.AddFilling<Sprite>("surface", surface =>
    {
        surface.ShowPlain();
        (surface.Anchor, surface.DesignSize, surface.ColorTag) = ([BOTH_SIDE, side], new(0, height), "PanelColor");
    });

    private IEnumerator FillWhenSkyStands()
    {
        SkyResources.Prepare();
        var load = Scenes.Load(MainScenes.Sky);
        _sky = load.Scene;
        yield return load;

        // Nobody shall begin with an empty corner of the sky.
        new InitialCoordinatesHelper().SetInitialCoordinates();
        Fill();
    }

    private void Fill()
    {
        // What is filled in finds its room measured.
        Root.Layout(null);
        _fill?.Invoke(this);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        IsFilled = true;
    }

    private void Show(string line)
    {
        Array.Copy(_said, 1, _said, 0, LineCount - 1);
        _said[^1] = line;
        WriteLines();
        _lines?.SetActive(true);
    }

    /// <summary>A long line takes the room of those before it.</summary>
    private void WriteLines()
    {
        var (text, width) = (string.Join('\n', _said), Size(inPoints: true).X - (2 * Margin));
        while (text.Contains('\n') && _log.GetTextSizeSimple(text, width).Y > LineCount * LineHeight)
            text = text[(text.IndexOf('\n') + 1)..];
        _log.Text = text;
    }

    private AlertManager AddAlerts()
    {
        var home = InterfaceRoot.AddDialogs(Root.SceneObject);
        var alerts = home.Add<AlertManager>();
        home.Add<AlertController>();
        Root.AddBack(alerts.OnBackButtonPressed);
        return alerts;
    }

    private PanelManager AddPanels()
    {
        var room = Root.Home.SceneObject.AddFilling<Control>("panels");
        room.Layout(Root.Home);
        var home = room.SceneObject;
        home.LocalPosition = new(0, 0, -5);
        var panels = home.Add<PanelManager>(it => it.ParentTransform = home);


        // What one clicks in them opens over the sample.
        _ = Screen;
        Root.AddBack(() => Root.Home.IsRunning && (panels.IsAnyAnimating || panels.OnBackButtonPressed()));
        return panels;
    }
}
