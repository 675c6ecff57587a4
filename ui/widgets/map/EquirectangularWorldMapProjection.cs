/*
 * Converts linearly between radians and a place in the given rectangle: each coordinate becomes a
 * share from 0 to 1 of its range, which is then stretched over the other range.
 */
namespace Ostrel.Interface.Map;

/// <summary>Longitudes and latitudes as they are. What lies outside is moved to the nearest edge.</summary>
public sealed class EquirectangularWorldMapProjection(Rect world) : IWorldMapProjection
{
    public EquirectangularWorldMapProjection() : this(DefaultWorld) { }

    public static Rect DefaultWorld { get; set; } = new(-MathF.PI, -MathF.PI / 2, 2 * MathF.PI, MathF.PI);

    public Rect LonLatLimits => DefaultWorld;
    public Rect WorldLimits => world;
    public ProjectionType Type => ProjectionType.Equirectangular;

    /// <summary>
    /// The middle of the rectangle has shares of 0.5, which give latitude 0 and longitude 0.
    /// </summary>
    public (float Lat, float Lon) WorldToLatLon(float x, float y) =>
        ((Share(y - world.Y, world.Height) * MathF.PI) - (MathF.PI / 2), (Share(x - world.X, world.Width) * 2 * MathF.PI) - MathF.PI);

    public (float X, float Y) LatLonToWorld(float lat, float lon) =>
        (world.X + (Share(lon + MathF.PI, 2 * MathF.PI) * world.Width), world.Y + (Share(lat + (MathF.PI / 2), MathF.PI) * world.Height));

    /// <summary>
    /// A rectangle without width or height would divide by zero; its share is 0, the west or south
    /// edge.
    /// </summary>
    private static float Share(float part, float whole) => whole == 0 ? 0 : Math.Clamp(part / whole, 0, 1);
}
