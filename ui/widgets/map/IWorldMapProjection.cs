using System.Numerics;

namespace Ostrel.Interface.Map;

/// <summary>A flat map of the world. Angles are in radians; a place on the map has x eastwards and y northwards.</summary>
public interface IWorldMapProjection
{
    /// <returns>Latitude and longitude.</returns>
    Vector2 WorldToLatLon(Vector2 worldPos)
    {
        var (lat, lon) = WorldToLatLon(worldPos.X, worldPos.Y);
        return new(lat, lon);
    }

    (float Lat, float Lon) WorldToLatLon(float x, float y);

    /// <param name="latLon">Latitude and longitude.</param>
    Vector2 LatLonToWorld(Vector2 latLon)
    {
        var (x, y) = LatLonToWorld(latLon.X, latLon.Y);
        return new(x, y);
    }

    (float X, float Y) LatLonToWorld(float lat, float lon);

    /// <summary>Longitudes along x, latitudes along y.</summary>
    Rect LonLatLimits { get; }
    Rect WorldLimits { get; }
    ProjectionType Type { get; }
}
