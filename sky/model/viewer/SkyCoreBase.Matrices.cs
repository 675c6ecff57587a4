namespace Ostrel.Sky;

// Bodies are thousands of times farther away than they are large. Single precision would shake them as soon as the view is zoomed in.
public static partial class SkyCoreBase
{
    /// <summary>From an object's own space to the picture, reckoned in double precision and narrowed last.</summary>
    /// <param name="cameraPos">Where the camera stands.</param>
    /// <param name="objLocalToWorld">Where the object stands.</param>
    /// <param name="near">The near plane.</param>
    /// <param name="farmnear">From the near plane to the far one.</param>
    /// <returns>With no element above 1 in size: a common factor changes nothing in the picture.</returns>
    public static Matrix4 UpdateMatrix(Vector3D cameraPos, in Matrix4 objLocalToWorld, double near, double farmnear)
    {
        if (Viewer is not { } viewer)
            return Matrix4.Identity;
        var q = viewer.Rotation;
        Span<double> view =
        [
            1 - (2 * ((q.Y * q.Y) + (q.Z * q.Z))), 2 * ((q.X * q.Y) + (q.Z * q.W)), 2 * ((q.X * q.Z) - (q.Y * q.W)), 0,
            2 * ((q.X * q.Y) - (q.Z * q.W)), 1 - (2 * ((q.X * q.X) + (q.Z * q.Z))), 2 * ((q.Y * q.Z) + (q.X * q.W)), 0,
            // The camera looks along -z.
            -2 * ((q.X * q.Z) + (q.Y * q.W)), -2 * ((q.Y * q.Z) - (q.X * q.W)), (2 * ((q.X * q.X) + (q.Y * q.Y))) - 1, 0,
            0, 0, 0, 1,
        ];
        for (var row = 0; row < 3; row++)
            view[(4 * row) + 3] = -((view[4 * row] * cameraPos.X) + (view[(4 * row) + 1] * cameraPos.Y) + (view[(4 * row) + 2] * cameraPos.Z));

        var (zoom, depth) = (1 / viewer.Tan, (near / farmnear) + 1);
        Span<double> perspective = [zoom * SkyScreen.Height / SkyScreen.Width, 0, 0, 0, 0, zoom, 0, 0, 0, 0, -depth, -near * depth, 0, 0, -1, 0];
        Span<double> place = stackalloc double[16], camera = stackalloc double[16], all = stackalloc double[16];
        for (var i = 0; i < 16; i++)
            place[i] = objLocalToWorld[i / 4, i % 4];
        Multiply(perspective, view, camera);
        Multiply(camera, place, all);

        var largest = 1.0;
        foreach (var value in all)
            largest = Math.Max(largest, Math.Abs(value));
        var result = Matrix4.Identity;
        for (var i = 0; i < 16; i++)
            result[i / 4, i % 4] = (float)(all[i] / largest);
        return result;
    }

    // Row by row.
    private static void Multiply(ReadOnlySpan<double> a, ReadOnlySpan<double> b, Span<double> product)
    {
        for (var row = 0; row < 4; row++)
            for (var column = 0; column < 4; column++)
                product[(4 * row) + column] = (a[4 * row] * b[column]) + (a[(4 * row) + 1] * b[4 + column])
                    + (a[(4 * row) + 2] * b[8 + column]) + (a[(4 * row) + 3] * b[12 + column]);
    }
}
