using System.Numerics;

namespace Ostrel.NoctovaPro.Hints;

/// <summary>A short text that grows neither too wide nor too high: it keeps to the middle, and gets smaller where it must.</summary>
public sealed class TextBlock : Control
{
    private Vector3 _laidOutFor;
    private bool _isDirty = true;

    /// <summary>From the template.</summary>
    public SpriteText Caption { get; set; } = null!;

    /// <summary>Points.</summary>
    public float MaxWidth { get; set; } = 320;
    public float MaxTextHeight { get; set; } = 40;
    public Vector2 MaxSize => new(MaxWidth, MaxTextHeight);

    public string Text
    {
        get => Caption.Text;
        set => (Caption.Text, _isDirty) = (value, true);
    }

    /// <summary>Reads the size in use, writes the one that it begins with.</summary>
    public float CharacterSize
    {
        get => Caption.RealCharacterSize;
        set => (Caption.BaseCharacterSize, _isDirty) = (value, true);
    }

    /// <param name="borderMax">Above the text.</param>
    /// <param name="borderMin">Below it.</param>
    public void ChangeLayout(float borderMax, float borderMin, float maxHeight)
    {
        (Caption.BorderMax, Caption.BorderMin) = (Caption.BorderMax with { Y = borderMax }, Caption.BorderMin with { Y = borderMin });
        (MaxTextHeight, Caption.HasVerticalLimit, _isDirty) = (maxHeight, true, true);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var width = Size(inPoints: true).X;
        var now = new Vector3(width, MaxTextHeight, PixelScale);
        if (width <= 0 || (!_isDirty && now == _laidOutFor))
            return;
        (_isDirty, _laidOutFor) = (false, now);
        Fit(width);
    }

    internal void Fit(float width)
    {
        if (width > MaxWidth)
        {
            var side = WholePixel((width - MaxWidth) / 2);
            (Caption.BorderMin, Caption.BorderMax) = (Caption.BorderMin with { X = side }, Caption.BorderMax with { X = side });
        }
        else
        {
            (Caption.BorderMin, Caption.BorderMax) = (Caption.BorderMin with { X = 0 }, Caption.BorderMax with { X = 0 });
        }

        Caption.SetExpectedWidthAndHeight(width - Caption.BorderMin.X - Caption.BorderMax.X, MaxTextHeight);
        DesignSize = DesignSize with { Y = WholePixel(Caption.DesignSize.Y + Caption.BorderMin.Y + Caption.BorderMax.Y) };
    }
}
