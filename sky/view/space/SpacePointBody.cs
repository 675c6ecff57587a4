using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The point of a body in the small solar system.</summary>
public sealed class SpacePointBody : PointBody
{
    /// <summary>Set in the template: the style key for bodies without a colour of their own.</summary>
    public string MainColorTag { get; set; } = "";

    public override string DefaultMainColorTag => MainColorTag.Length > 0 ? MainColorTag : base.DefaultMainColorTag;
}
