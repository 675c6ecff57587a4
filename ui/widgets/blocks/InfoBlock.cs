using Ostrel.Markdown;

namespace Ostrel.Interface.Blocks;

/// <summary>Shows one block of a text. Lengths are in points.</summary>
public abstract class InfoBlock : Control
{
    public virtual float TopSpace { get; set; }
    public virtual float BottomSpace { get; set; }

    /// <summary>The room it needs in its list, spaces included.</summary>
    public virtual float Height => DesignSize.Y;

    public virtual void Init(IBlock block) { }

    /// <summary>Fits it into the width of its list.</summary>
    /// <param name="height">The most that a picture may take.</param>
    public virtual void UpdateSize(float width, float height) => DesignSize = DesignSize with { Y = Height };

    /// <summary>Moves a part of the block down from its upper edge.</summary>
    protected static void SetTop(Control? part, float space) => part?.BorderMax = part.BorderMax with { Y = space };
    protected static void SetBottom(Control? part, float space) => part?.BorderMin = part.BorderMin with { Y = space };

    protected float HeightWith(Control? part) =>
        part == null ? 0 : EvenSize(WholePixel(part.DesignSize.Y + part.BorderMin.Y + part.BorderMax.Y));
}
