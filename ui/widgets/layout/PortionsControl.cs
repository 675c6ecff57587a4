using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Splits its width among its children, in whole points. The last one takes what is left.</summary>
public class PortionsControl : Control
{
    private float[]? _portions;
    private bool _isPortionsAutoset;

    /// <summary>For each child in order: below 1 a share of the width, from 1 on a width in points. Without any all get the same.</summary>
    public float[]? Portions
    {
        get => _portions;
        set => (_portions, _isPortionsAutoset) = (value, false);
    }

    /// <summary>The same share for each of so many children.</summary>
    public void SetEqualPortions(int n)
    {
        _portions = n < 1 ? null : new float[n];
        _portions?.AsSpan().Fill(1f / n);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var children = SceneObject.Children;
        if (_portions is not { Length: > 0 } || (_isPortionsAutoset && _portions.Length != children.Count))
        {
            SetEqualPortions(children.Count);
            _isPortionsAutoset = true;
        }

        // Portions that were given for another number of children say nothing about these.
        if (_portions == null || _portions.Length != children.Count)
            return;
        if (children.Count == 1)
            Fill(children[0].Get<Control>());
        else
            Split(_portions);
    }

    private static void Fill(Control? child)
    {
        if (child == null)
            return;
        (child.Anchor[0], child.Anchor[1]) = (BOTH_SIDE, BOTH_SIDE);
        (child.BorderMin, child.BorderMax) = (default, default);
    }

    private void Split(float[] portions)
    {
        var room = Size(inPoints: true);
        var offset = 0f;
        for (var i = 0; i < portions.Length; i++)
        {
            if (SceneObject.Children[i].Get<Control>() is not { } child)
                continue;
            var width = MathF.Truncate(i == portions.Length - 1 ? room.X - offset : portions[i] >= 1 ? portions[i] : room.X * portions[i]);
            (child.Anchor[0], child.Anchor[1]) = (MIN_SIDE, BOTH_SIDE);
            (child.BorderMin, child.BorderMax) = (new(offset, 0), new(room.X - (offset + width), 0));
            child.DesignSize = new(width, room.Y);
            offset += width;
        }
    }
}
