using System.Numerics;

namespace Ostrel;

/// <summary>Who looks at what is drawn: a camera, one of its depth groups, or just the target's own pixels.</summary>
internal sealed class Eye
{
    private static long _stamps;

    public Matrix4 Projection { get; private set; }

    public Matrix4 View { get; private set; }

    /// <summary>In the world.</summary>
    public Vector3 Position { get; private set; }

    /// <summary>Of what it draws on, in pixels.</summary>
    public float Width { get; private set; }

    public float Height { get; private set; }

    /// <summary>Near and far cut nothing.</summary>
    public bool IsPerspective { get; private set; }

    /// <summary>Different after every change.</summary>
    public long Stamp { get; private set; }

    public void Set(in Matrix4 projection, in Matrix4 view, Vector3 position, float width, float height)
    {
        Projection = projection;
        View = view;
        Position = position;
        Width = width;
        Height = height;
        IsPerspective = projection[3, 3] == 0;
        Stamp = ++_stamps;
    }

    /// <summary>The same view with all its depth between these two distances.</summary>
    public void Set(Eye other, float near, float far)
    {
        var projection = other.Projection;
        var own = other.IsPerspective ? Matrix4.Perspective(60, 1, near, far) : Matrix4.Orthographic(1, 1, near, far);
        for (var column = 0; column < 4; column++)
        {
            projection[2, column] = own[2, column];
        }

        Set(projection, other.View, other.Position, other.Width, other.Height);
    }

    /// <summary>The target reaches from 0 to <paramref name="size"/>, in units of the caller.</summary>
    public void SetFlat(Vector2 size, float width, float height)
    {
        var projection = Matrix4.Identity;
        (projection[0, 0], projection[0, 3]) = (2 / size.X, -1);
        (projection[1, 1], projection[1, 3]) = (2 / size.Y, -1);
        Set(projection, Matrix4.Identity, Vector3.Zero, width, height);
    }
}
