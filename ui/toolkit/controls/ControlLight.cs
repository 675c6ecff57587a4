using System.Numerics;

namespace Ostrel;

/// <summary>Lies over another control, wherever that goes: a light or a ring that no template has to bring.</summary>
internal sealed class ControlLight : Sprite9
{
    // Between the control and what it holds in front of itself, and before all that.
    private const float Between = 0.5f, Before = 3;

    private Control? _target;

    // What is seen of it. A disc is smaller than the room where it can be clicked.
    private Control? _seen;

    /// <summary>Points outside of the control.</summary>
    public float Margin { get; set; }

    /// <summary>Before all that the control shows, as on a picture that fills it.</summary>
    public bool IsOnTop { get; set; }

    /// <summary>The names of its shapes, without the radius of their corners; and those radii.</summary>
    public string Shape { get; set; } = "";
    public int[] Radii { get; set; } = [];

    /// <summary>Null hides it.</summary>
    public Control? Target
    {
        get => _target;
        set
        {
            if (value == _target)
                return;
            (_target, _seen) = (value, null);
            if (value != null)
                Fit(value);
        }
    }

    /// <summary>After the layout of all others.</summary>
    public void Follow()
    {
        if (_target is { IsRunning: true, FinalAlpha: > 0 } target)
        {
            SceneObject.Active = true;
            SceneObject.Layer = target.SceneObject.Layer;
            Layout(null);
        }
        else
        {
            (Target, SceneObject.Active) = (null, false);
        }
    }

    public override void Layout(Control? parent)
    {
        if (_target == null || _seen == null)
            return;
        var place = _seen.SceneObject.Position;
        PixelSize = _seen.PixelSize + new Vector2(2 * Margin * PixelScale);
        FinalAlpha = _target.FinalAlpha;
        SceneObject.Position = new(place.X, place.Y, place.Z - (IsOnTop ? Before : Between));
        OnLayout();
    }

    /// <summary>As large and as round as what the control shows at rest.</summary>
    private void Fit(Control target)
    {
        const float Usual = 8;
        var rest = target.SceneObject.Find("normal");
        var disc = target is Sprite9 || rest?.Get<Sprite9>() != null ? null : (rest?.Find("surface") ?? target.SceneObject.Find("surface"))?.Get<Sprite9>();
        _seen = disc ?? target;
        var wanted = ((disc ?? target as Sprite9 ?? rest?.Get<Sprite9>())?.BorderBottom ?? Usual) + Margin;
        var best = Radii[0];
        foreach (var radius in Radii)
            if (Math.Abs(radius - wanted) < Math.Abs(best - wanted))
                best = radius;
        this.ShowShape($"{Shape}-{best}");
    }
}
