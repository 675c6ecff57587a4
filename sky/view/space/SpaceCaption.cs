using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The name below a body of the small solar system.</summary>
[Order(-100)]
public sealed class SpaceCaption : Component
{
    /// <summary>From the point to the middle of the text, as a share of the window's shorter side.</summary>
    private const float Offset = 0.03f;
    private const float SameColor = 1e-10f;

    // Points at the left and right of the picture that a card may cut off, and a little more.
    private const float Side = 24;

    /// <summary>A name appears within a second. One that has to make room for another goes at once, or they would be read together.</summary>
    private const float FadeOut = 10;

    private static readonly PropertyId _axisId = "_Axis", _offsetId = "_Offset", _colorId = "_Color";
    private static readonly Vector3 _axis = Vector3.UnitY;

    private TextMesh? _textMesh;
    private Color _color;
    private float _alpha;
    private float _targetAlpha;
    private float _shift;

    /// <summary>Set in the template.</summary>
    public Caption Caption { get; set; } = null!;

    public IViewer? Viewer { get; set; }

    /// <summary>Where its body stands.</summary>
    public Vector3D WorldPosition { get; set; }

    public string Text
    {
        get => Caption.GetText();
        set => Caption.SetText(value);
    }

    public Color Color
    {
        get => _color;
        set
        {
            if (new Vector4(value.R - _color.R, value.G - _color.G, value.B - _color.B, value.A - _color.A).LengthSquared() < SameColor)
                return;
            _color = value;
            Caption.Material?.Set(_colorId, value);
        }
    }

    public bool IsVisible
    {
        get => _targetAlpha > 0;
        set => _targetAlpha = value ? 1 : 0;
    }

    /// <summary>All names stand as far below their points, so that the points tell.</summary>
    public bool Intersects(SpaceCaption other)
    {
        var (a, b) = (ScreenPoint, other.ScreenPoint);
        if (a.Z <= 0 || b.Z <= 0)
            return false;
        var room = (Half + other.Half) * (Math.Max(SkyScreen.Width, SkyScreen.Height) / 2f);
        return Math.Abs(a.X + _shift - b.X - other._shift) <= room.X && Math.Abs(a.Y - b.Y) <= room.Y;
    }

    /// <summary>A name beside the edge moves inwards, unless its body itself is out of the picture.</summary>
    public void KeepInside()
    {
        var (place, text) = (ScreenPoint, Half.X * Math.Max(SkyScreen.Width, SkyScreen.Height) / 2);
        var (edge, x) = (SkyScreen.Width / 2f, (float)place.X);
        var room = edge - (Side * Utils.PixelScale(0)) - text;
        var shift = place.Z <= 0 || Math.Abs(x) > edge || room <= 0 ? 0 : Math.Clamp(x, -room, room) - x;
        if (Math.Abs(shift - _shift) < 0.1f)
            return;
        _shift = shift;

        // The text stands on the other side of its point.
        Caption.Material?.Set(_axisId, new Vector4(-shift / (Offset * Math.Min(SkyScreen.Width, SkyScreen.Height)), _axis.Y, 0, 0));
    }

    protected override void OnStart()
    {
        Caption.Viewer = Viewer;
        Caption.Material?.Set(_axisId, new Vector4(_axis, 0));
        Caption.Material?.Set(_offsetId, Offset);
        Caption.Material?.Set(_colorId, _color);
        Caption.SetAlpha(_alpha);
    }

    protected override void OnUpdate()
    {
        if (Viewer == null)
            return;
        SceneObject.Position = Viewer.AstroToScene(WorldPosition, true, false);
        KeepInside();
        if (_alpha == _targetAlpha)
            return;
        MathEx.GoTo(ref _alpha, _targetAlpha, _targetAlpha < _alpha ? FadeOut * Clock.Delta : Clock.Delta);
        Caption.SetAlpha(_alpha);
    }

    /// <summary>Half the size of the text, in halves of the longer side.</summary>
    private Vector2 Half => (_textMesh ??= SceneObject.Get<TextMesh>()) is { } mesh ? new Vector2(mesh.Bounds.Size.X, mesh.Bounds.Size.Y) / 2 : default;

    private Vector3D ScreenPoint => Viewer == null ? default : MathEx.WorldToScreenCenteredPoint(WorldPosition - Viewer.Position, Viewer.Rotation, Viewer.Tan);
}
