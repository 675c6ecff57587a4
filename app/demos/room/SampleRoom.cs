using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Where one control stands alone, with true objects, to look at and to try: its name above, its buttons, and below the last things it said.</summary>
internal sealed class SampleRoom : Control
{
    private const float TitleHeight = 52, ButtonHeight = 40, ButtonWidth = 140, Margin = 16, LineHeight = 20, WidestControl = 640;
    private const int LineCount = 3;

    private readonly string[] _said = new string[LineCount];
    private CardGrid _buttons = null!;
    private Control _middle = null!;
    private SpriteText _log = null!;
    private Action<SampleRoom>? _fill;
    private float _width;

    /// <summary>Points.</summary>
    public float MiddleWidth => _middle.Size(inPoints: true).X;

    /// <summary>For controls that want to be told their width.</summary>
    public event Action? Resized;

    public IEnumerable<Control> Buttons => _buttons.SceneObject.Children.Select(it => it.Get<Control>()!);

    /// <summary>Here the control goes.</summary>
    public SceneObject Middle => _middle.SceneObject;

    /// <summary>For a scene that shows what needs the running sky: all services, and a sky in which nothing is drawn.</summary>
    /// <param name="fill">Called once everything is there.</param>
    public static IEnumerator BuildOverSky(string name, Action<SampleRoom> fill)
    {
        new SceneObject("Services").Add<ServiceInitializer>(services => services.Groups = [.. NoctovaPro.StartUp.Groups]);
        NoctovaPro.SkyScene.BuildGround();
        return Build(name, fill);
    }

    /// <summary>For a scene that shows what needs no service.</summary>
    public static IEnumerator Build(string name, Action<SampleRoom> fill)
    {
        Dispatcher.Instance?.Ensure();
        _ = Orientation.Instance;
        var home = BaseInterface.Create<BaseInterface>().SceneObject;
        home.AddFilling<Sprite>("background", ground =>
        {
            ground.ShowPlain();
            ground.colorTag = "BackgroundColor";
        });
        home.AddFilling<SampleRoom>("room", room => room._fill = fill).AddParts(name);
        yield break;
    }

    public ButtonDisabled AddButton(string title, Action click)
    {
        var button = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", _buttons.SceneObject, it =>
            (it.Anchor, it.DesignSize) = ([MIN_SIDE, MAX_SIDE], new(ButtonWidth, ButtonHeight)))!;
        button.SceneObject.Name = title;
        button.SetTitle(title);
        button.OnButtonClick = _ => click();
        return button;
    }

    /// <summary>In the room and in the log.</summary>
    public void Say(string line)
    {
        Log.Info(line);
        Array.Copy(_said, 1, _said, 0, LineCount - 1);
        _said[^1] = line;
        _log.Text = string.Join('\n', _said);
    }

    public override void OnLayout()
    {
        var strip = _buttons.SceneObject.Children.Count > 0 ? _buttons.ContentHeight : 0;
        _buttons.DesignSize = new(0, strip);
        var side = Math.Max(0, (Size(inPoints: true).X - WidestControl) / 2);
        (_middle.BorderMin, _middle.BorderMax) = (new(side, (LineCount * LineHeight) + Margin), new(side, TitleHeight + strip));
        if (_width == MiddleWidth)
            return;
        _width = MiddleWidth;
        Resized?.Invoke();
    }

    protected override void OnStart()
    {
        _fill?.Invoke(this);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    private void AddParts(string name)
    {
        SceneObject.AddText("title", name, "TextColor", "TitleSize", title =>
            (title.Anchor, title.DesignSize, title.BorderMin) = ([BOTH_SIDE, MAX_SIDE], new(0, TitleHeight), new(Margin, 0)));
        _middle = SceneObject.AddFilling<Control>("middle");
        _buttons = SceneObject.AddFilling<CardGrid>("buttons", strip =>
            (strip.Anchor, strip.BorderMax, strip.WantedWidth) = ([BOTH_SIDE, MAX_SIDE], new(0, TitleHeight), ButtonWidth));
        _log = SceneObject.AddText("log", "", "SecondaryTextColor", "CaptionSize", log =>
            (log.Anchor, log.DesignSize, log.BorderMin, log.BorderMax) = ([BOTH_SIDE, MIN_SIDE], new(0, LineCount * LineHeight), new(Margin, 8), new(Margin, 0)));
    }
}
