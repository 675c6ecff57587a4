namespace Ostrel;

/// <summary>Something that can be found by its names and numbers.</summary>
public partial class SearchItem
{
    public virtual int Priority { get; set; }

    /// <summary>Its name comes before the kind that is called the same: the Moon before the moons, but no small figure called "Comet".</summary>
    public virtual bool IsWellKnown => false;

    /// <summary>Its name is meant by a beginning that is also the short word for a kind: "sat" is Saturn before the satellites.</summary>
    public virtual bool IsThoughtOfFirst => false;

    /// <summary>Many are of its kind and none has a name: an unknown word beside it isn't one, as in "solar eclipse Spain".</summary>
    public virtual bool IsNameless => false;
    public virtual string? Name { get; set; }

    /// <summary>What a row shows.</summary>
    public virtual string? DisplayName { get; set; }
    public virtual string? Original { get; set; }
    public virtual string? Comment { get; set; }
    public virtual Texture? ItemImage { get; set; }

    /// <summary>May be opened.</summary>
    public virtual bool IsAccessible { get; set; }

    /// <summary>May be chosen and indexed.</summary>
    public virtual bool IsSelectable { get; set; }

    /// <summary>May be found.</summary>
    public virtual bool IsSearchable { get; set; }

    /// <summary>From when to when it goes on, in Julian dates; null for what always is.</summary>
    public virtual (double Start, double End)? When => null;

    public bool Initialized { get; protected set; }

    /// <summary>A page of its own, with the items that belong to this one.</summary>
    public SearchTab? Children { get; private set; }
    public bool HasChildren => Children != null;

    /// <summary>Itself, then all that belongs to it, each followed by what belongs to that.</summary>
    public IEnumerable<SearchItem> ThisAndChildren => Children == null ? [this] : Children.Items.Prepend(this);

    /// <summary>Fills the search texts.</summary>
    public virtual void Initialize() => Initialized = true;

    /// <summary>Whether it stands behind the other one in a list.</summary>
    public virtual bool IsLowerThan(SearchItem other) =>
        Priority == other.Priority ? string.Compare(DisplayName, other.DisplayName, StringComparison.CurrentCulture) > 0 : Priority < other.Priority;

    /// <param name="children">Becomes the item's page.</param>
    /// <param name="parent">From where it is opened.</param>
    public SearchTab AddChildren(SearchTab children, SearchTab? parent)
    {
        (Children, children.Parent) = (children, parent);
        return children;
    }
}
