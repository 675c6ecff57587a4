using System.Numerics;

namespace Ostrel;

/// <summary>Lies over another control, wherever that goes: a light or a ring that no template has to bring.</summary>
internal sealed class ControlLight : Sprite9
{
    // Between the control and what it holds in front of itself.
    private const float InFront = 0.5f;

    private Control? _target;

    /// <summary>Points outside of the control.</summary>
    public float Margin { get; set; }

    /// <summary>The names of its shapes, without the radius of their corners; and those radii.</summary>
    public string Shape { get; set; } = "";
    public int[] Radii { get; set; } = [];

    /// <summary>Null hides it.</summary>
    public Control? Target
    {
        get => _target;
        set
        {
            if (value != _target && value != null)
                FitCorners(value);
            _target = value;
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
            (_target, SceneObject.Active) = (null, false);
        }
    }

    public override void Layout(Control? parent)
    {
        if (_target is not { } target)
            return;
        var place = target.SceneObject.Position;
        size = target.size + new Vector2(2 * Margin * PixelScale);
        FinalAlpha = target.FinalAlpha;
        SceneObject.Position = new(place.X, place.Y, place.Z - InFront);
        OnLayout();
    }

    private void FitCorners(Control target)
    {
        var wanted = RadiusOf(target);
        var best = Radii[0];
        foreach (var radius in Radii)
            if (Math.Abs(radius - wanted) < Math.Abs(best - wanted))
                best = radius;
        this.ShowShape($"{Shape}-{best}");
    }

    /// <summary>As round as what the control shows at rest.</summary>
    private float RadiusOf(Control target)
    {
        const float Usual = 8;
        var look = target as Sprite9 ?? target.SceneObject.Find("normal")?.Get<Sprite9>();
        return (look?.BorderBottom ?? Usual) + Margin;
    }
}
