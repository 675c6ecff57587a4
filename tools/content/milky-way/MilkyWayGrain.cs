using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>The grain of the Milky Way: the catalogue's stars that are too faint to be seen alone, each as bright as the cloud in which it stands.</summary>
/// <remarks>In the axes of the band: the galactic centre lies along z, and y is the pole.</remarks>
internal static class MilkyWayGrain
{
    private const double Brightest = 6, Reference = 7;
    private const float Faintest = 0.05f;

    /// <param name="stars">Of the whole sky.</param>
    /// <param name="lightAt">The band's colour at a galactic longitude and latitude.</param>
    public static Mesh Make(IEnumerable<StarTable.Entry> stars, Func<double, double, Vector3> lightAt)
    {
        var (places, colors, triangles) = (new List<Vector3>(), new List<Color>(), new List<int>());
        foreach (var star in stars)
        {
            if (star.Magnitude < Brightest)
                continue;
            var (longitude, latitude) = Galactic.FromEquator(star.Ra, star.Dec);
            if (Math.Abs(latitude) > 22)
                continue;
            var cloud = lightAt(longitude, latitude);
            var light = cloud * (float)Math.Pow(10, -0.2 * (star.Magnitude - Reference)) * 2.2f;
            if (light.Y < Faintest)
                continue;

            // Their own colours, softly.
            var tint = SkyUtils.ColorFromBV((float)star.Bv);
            var color = new Color(light.X * (1 + tint.R) / 2, light.Y * (1 + tint.G) / 2, light.Z * (1 + tint.B) / 2);
            var (sinL, cosL) = Math.SinCos(double.DegreesToRadians(-longitude));
            var (sinB, cosB) = Math.SinCos(double.DegreesToRadians(latitude));

            // Drawn as points, which take every fourth corner.
            triangles.AddRange([places.Count, places.Count + 1, places.Count + 2]);
            for (var i = 0; i < 4; i++)
            {
                places.Add(new((float)(sinL * cosB), (float)sinB, (float)(cosL * cosB)));
                colors.Add(color);
            }
        }
        var mesh = new Mesh { NeverCull = true };
        mesh.SetPositions([.. places]);
        mesh.SetColors([.. colors]);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }
}
