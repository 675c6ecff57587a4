namespace Ostrel.Sky;

/// <summary>Shows an icon that is made of several pictures.</summary>
public sealed class CompositeIcon : Control
{
    public const string REPLACEABLE_PATH = "replace";

    /// <summary>A sprite, copied for each component.</summary>
    public Template? componentTemplate { get; set; }

    public void Init(IconInfo? info) { }
    public void Clear() { }
}
