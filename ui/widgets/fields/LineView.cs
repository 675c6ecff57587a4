using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Draws a line that is being edited, with caret and selection, cut at its own edges. A line that is too long scrolls with the caret.</summary>
public class LineView : Control
{
    private const float CaretPoints = 2;
    private const double BlinkSeconds = 0.53;

    private static readonly PropertyId _maskId = "_OstrelMask_Rect";

    private TextMesh? _mesh;
    private Sprite? _selection;
    private Sprite? _underline;
    private Sprite? _caret;
    private TextLayout? _layout;
    private Vector4 _mask;
    private double _shownSince;

    // Pixels that have left on the left side.
    private float _scroll;

    /// <summary>What is drawn, with the letters that an input method is composing.</summary>
    public string Text { get; private set; } = "";

    public int Caret { get; private set; }

    /// <summary>The two ends, in order.</summary>
    public (int Start, int End) Selection { get; private set; }

    /// <summary>What is being composed.</summary>
    public (int Start, int End) Underlined { get; private set; }

    /// <summary>Caret and selection are only shown while the user types here.</summary>
    public bool HasFocus { get; set; }

    public SpriteFontDefinition Font { get; set; } = InterfaceFonts.Regular;

    /// <summary>In points.</summary>
    public float TextSize { get; set; } = 20;

    /// <summary>Opacity included.</summary>
    public Color TextColor { get; set; } = new(1, 1, 1);

    /// <summary>On the screen, in pixels.</summary>
    public Rect CaretRect => _caret is { } caret ? ClippingPanel.ScreenClipping(caret.PixelPosition, caret.PixelSize) : default;

    public void Show(string text, int caret, (int Start, int End) selection, (int Start, int End) underlined)
    {
        if (text == Text && caret == Caret && selection == Selection && underlined == Underlined)
            return;
        (Text, Caret, Selection, Underlined) = (text, caret, selection, underlined);
        ShowCaret();
    }

    /// <summary>The caret is seen from now on, and blinks later.</summary>
    public void ShowCaret() => _shownSince = Clock.Game;

    /// <summary>The place in the text that lies nearest to one on the screen.</summary>
    public int IndexAt(Vector2 pos) => _layout?.IndexAt(new(FromScreen(pos).X - PixelPosition.X + (PixelSize.X / 2) + _scroll, 0)) ?? 0;

    public override void OnLayout()
    {
        if (_mesh == null || Font.Font is not { } used)
            return;
        var style = new TextStyle(used, Math.Max(1, (int)(TextSize * PixelScale)));
        _layout = TextLayout.Of(Text, style);
        Scroll(_layout);
        (_mesh.Text, _mesh.Style, _mesh.Color) = (Text, style, TextColor);
        _mesh.SceneObject.LocalPosition = new(-(PixelSize.X / 2) - _scroll, 0, 0);
        CutAtEdges(_mesh);

        var height = _layout.Size.Y / PixelScale;
        Place(_selection, Selection, height);
        Place(_underline, Underlined, 1);
        if (_underline != null)
            _underline.BorderMax = new(0, height);
        PlaceCaret(height);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _selection = AddArea("selection", "AlertButtonOk");
        _mesh = new SceneObject("text", SceneObject)
            .Add<TextMesh>(mesh => (mesh.Anchor, mesh.SharedMaterial) = (Ostrel.Anchor.MiddleLeft, Resources.Load<Material>("Materials/TextWithMask")));
        _underline = AddArea("underline", "TextColor");
        _caret = AddArea("caret", "AccentColor");
    }

    private Sprite AddArea(string name, string color) => new SceneObject(name, SceneObject).Add<Sprite>(area =>
    {
        area.ShowPlain();
        (area.Anchor, area.ColorTag, area.RoundPixel) = ([MIN_SIDE, CENTER], color, true);
    });

    /// <summary>Keeps the caret in sight, and no gap behind a text that has become shorter. Whoever only reads begins at the beginning.</summary>
    private void Scroll(TextLayout layout)
    {
        if (!HasFocus)
        {
            _scroll = 0;
            return;
        }

        var room = Math.Max(0, PixelSize.X - (CaretPoints * PixelScale));
        var caret = layout.Cursor(Caret).X;
        _scroll = Math.Clamp(_scroll, Math.Max(0, caret - room), Math.Max(0, caret));
        _scroll = MathF.Ceiling(Math.Min(_scroll, Math.Max(0, layout.Size.X - room)));
    }

    private void CutAtEdges(TextMesh mesh)
    {
        var (centre, half) = (SceneObject.Position, PixelSize / 2 * new Vector2(SceneObject.WorldScale.X, SceneObject.WorldScale.Y));
        var mask = new Vector4(centre.X - half.X, centre.Y - half.Y, centre.X + half.X, centre.Y + half.Y);
        if (mask == _mask || !(half.X > 0 && half.Y > 0))
            return;
        _mask = mask;
        mesh.Material?.Set(_maskId, mask);
    }

    private void Place(Sprite? area, (int Start, int End) range, float height)
    {
        if (area == null)
            return;
        // Below 0 where the field is narrower than its margins.
        var width = Math.Max(0, PixelSize.X);
        var left = Math.Clamp(_layout!.Cursor(range.Start).X - _scroll, 0, width) / PixelScale;
        var right = Math.Clamp(_layout.Cursor(range.End).X - _scroll, 0, width) / PixelScale;
        (area.BorderMin, area.DesignSize) = (new(left, 0), new(right - left, height));
        area.Alpha = HasFocus && right > left ? 1 : 0;
    }

    private void PlaceCaret(float height)
    {
        if (_caret == null)
            return;
        (_caret.BorderMin, _caret.DesignSize) = (new((_layout!.Cursor(Caret).X - _scroll) / PixelScale, 0), new(CaretPoints, height));
        _caret.Alpha = HasFocus && (int)((Clock.Game - _shownSince) / BlinkSeconds) % 2 == 0 ? 1 : 0;
    }
}
