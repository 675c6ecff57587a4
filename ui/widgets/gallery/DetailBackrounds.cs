namespace Ostrel.Interface.NewsFeed;

/// <summary>A surface in three parts that grows from a row of a list into a page.</summary>
public sealed class DetailBackrounds : Control
{
    private static readonly PropertyId Full = "_Full";

    private bool _showsMiddle = true;

    // From the template.
    public Sprite top { get; set; } = null!;

    /// <summary>Its material is filled by the number "_Full".</summary>
    public Sprite9 mid { get; set; } = null!;
    public Sprite bot { get; set; } = null!;

    /// <summary>Points of the row.</summary>
    public float topmidsize { get; private set; }

    public void SetFakeItemSpace(float space)
    {
        topmidsize = space;
        SetHeight(top, WholePixel(space - mid.DesignSize.Y));
        mid.BorderMax = mid.BorderMax with { Y = top.DesignSize.Y };
        var own = Size(true).Y;
        SetHeight(bot, Math.Min(WholePixel(own - top.DesignSize.Y - mid.DesignSize.Y), own));
    }

    /// <param name="offset">0 the row, 1 the page.</param>
    public void SetOffset(float offset)
    {
        mid.ActualMaterial?.Set(Full, offset);
        top.alpha = offset;
        if (offset >= 1)
            SetHeight(top, WholePixel(topmidsize));
        mid.SceneObject.Active = offset < 1;
        top.SceneObject.Active = top.DesignSize.Y >= 0;
        if (_showsMiddle == offset < 1)
            return;
        _showsMiddle = offset < 1;
        foreach (var part in (ReadOnlySpan<Control>)[top, mid, bot])
            part.Layout(this);
    }

    private static void SetHeight(Control part, float height) => part.DesignSize = part.DesignSize with { Y = height };
}
