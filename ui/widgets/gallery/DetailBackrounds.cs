namespace Ostrel.Interface.NewsFeed;

/// <summary>A surface in three parts that grows from a row of a list into a page.</summary>
public sealed class DetailBackrounds : Control
{
    private static readonly PropertyId _full = "_Full";

    private bool _showsMiddle = true;

    // From the template.
    public Sprite Top { get; set; } = null!;

    /// <summary>Its material is filled by the number "_Full".</summary>
    public Sprite9 Mid { get; set; } = null!;
    public Sprite Bot { get; set; } = null!;

    /// <summary>Points of the row.</summary>
    public float Topmidsize { get; private set; }

    public void SetFakeItemSpace(float space)
    {
        Topmidsize = space;
        SetHeight(Top, WholePixel(space - Mid.DesignSize.Y));
        Mid.BorderMax = Mid.BorderMax with { Y = Top.DesignSize.Y };
        var own = Size(true).Y;
        SetHeight(Bot, Math.Min(WholePixel(own - Top.DesignSize.Y - Mid.DesignSize.Y), own));
    }

    /// <param name="offset">0 the row, 1 the page.</param>
    public void SetOffset(float offset)
    {
        Mid.ActualMaterial?.Set(_full, offset);
        Top.Alpha = offset;
        if (offset >= 1)
            SetHeight(Top, WholePixel(Topmidsize));
        Mid.SceneObject.Active = offset < 1;
        Top.SceneObject.Active = Top.DesignSize.Y >= 0;
        if (_showsMiddle == offset < 1)
            return;
        _showsMiddle = offset < 1;
        foreach (var part in (ReadOnlySpan<Control>)[Top, Mid, Bot])
            part.Layout(this);
    }

    private static void SetHeight(Control part, float height) => part.DesignSize = part.DesignSize with { Y = height };
}
