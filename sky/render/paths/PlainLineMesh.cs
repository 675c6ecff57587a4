using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The tail of something that moves: a line through its latest places, which ends where it is now.</summary>
/// <remarks>The owner sets the viewer and makes the line anew in every frame, since it stands where the object was then.</remarks>
public sealed class PlainLineMesh : LineMesh
{
    /// <param name="ring">The places, written round and round; the newest one is <paramref name="current"/>.</param>
    /// <param name="from">The oldest one.</param>
    /// <param name="count">How many to join.</param>
    /// <param name="current">Where the object is now.</param>
    public void GenerateMesh(ReadOnlySpan<Vector3D> ring, int from, int count, Vector3D current)
    {
        if (ring.IsEmpty || Viewer == null)
            return;
        for (var i = 0; i < count; i++)
        {
            var point = i == count - 1 ? current : ring[(from + i) % count];
            SetPoint(i, count, (Vector3)(point - current));
        }
        FillMesh(count, 0);
        SetRange(ring.Length - 1, 0, ring.Length - 1, Vector3.Zero);
        SceneObject.LocalPosition = Viewer.AstroToScene(current, true, false);
        SceneObject.Rotation = Viewer.AstroToScene(QuaternionD.Identity, true);
    }
}
