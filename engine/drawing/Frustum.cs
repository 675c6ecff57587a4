using System.Numerics;

namespace Ostrel;

/// <summary>What a camera sees: its sides, in the world and pointing inwards.</summary>
internal sealed class Frustum
{
    private readonly Vector4[] _planes = new Vector4[6];

    public void Set(Eye eye)
    {
        var m = eye.Projection * eye.View;
        var w = Row(m, 3);
        (_planes[0], _planes[1]) = (w + Row(m, 0), w - Row(m, 0));
        (_planes[2], _planes[3]) = (w + Row(m, 1), w - Row(m, 1));

        // Where near and far cut nothing, only what lies behind the viewer is outside.
        (_planes[4], _planes[5]) = eye.IsPerspective ? (w, w) : (w + Row(m, 2), w - Row(m, 2));
        foreach (ref var plane in _planes.AsSpan())
        {
            plane /= plane.AsVector3().Length();
        }
    }

    public bool Shows(Mesh shape, in Matrix4 place)
    {
        if (shape.NeverCull)
            return true;
        var bounds = shape.Bounds;
        var half = bounds.Size / 2;
        var center = place.Point(bounds.Center);

        // Longer than any corner can be away, whatever the object's turn and scale.
        var radius = place.Direction(new(half.X, 0, 0)).Length() + place.Direction(new(0, half.Y, 0)).Length() + place.Direction(new(0, 0, half.Z)).Length();
        radius += center.Length() * 1e-6f;
        foreach (var plane in _planes)
        {
            // Not-a-number counts as outside.
            if (!(Vector4.Dot(plane, new(center, 1)) >= -radius))
                return false;
        }

        return true;
    }

    private static Vector4 Row(in Matrix4 m, int row) => new(m[row, 0], m[row, 1], m[row, 2], m[row, 3]);
}
