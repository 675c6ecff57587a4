namespace Ostrel.Sky;

/// <summary>What the layers of a body ask about it: where it stands, how it is turned and lit, how large it is now.</summary>
/// <remarks>Positions from the centre of the observer's home body, in Earth radii, on the axes of the ecliptic.</remarks>
public interface IBodyProvider
{
    int LODNumber { get; }
    Vector3D Position { get; }
    QuaternionD Rotation { get; }
    Vector3D LightPosition { get; }
    Vector3D LightDirection { get; }

    /// <summary>Diameter on the screen.</summary>
    float PixelSize { get; }

    /// <summary>The radius that it is drawn with.</summary>
    double SurfaceRadius { get; }
    double Radius { get; }

    /// <summary>Bodies are drawn enlarged, so distances on the screen aren't the true ones.</summary>
    bool UseFakeDistance { get; }
}
