namespace Ostrel.Sky.Data;

/// <summary>A small body on an orbit of its own.</summary>
public interface IEllipticalObject : IHasEphemeris
{
    /// <summary>Kilometres.</summary>
    double? Radius { get; set; }
    double? Albedo { get; set; }
    SourceType? ModelType { get; set; }
    SourceType? TextureType { get; set; }
}
