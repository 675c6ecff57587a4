using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Sets the picture of an object or event into the card's own sky, so that its subject stands above the glass.</summary>
internal static class FramedPicture
{
    // Pixels of the card. The picture's own sky passes into the card's at both ends, above behind the credit and below behind the glass.
    private const float Above = 48, FadeAbove = 60, FadeBelow = 40;
    private const float Card = BaseSharing.DefaultSharingSize;

    /// <summary>So that a subject in its middle stands above the glass.</summary>
    public const float UsualHeight = 630;

    /// <summary>Pixels of the card, across a Moon that stands above the glass.</summary>
    public const int MoonSize = 460;

    /// <summary>The whole card's ground. The caller returns it.</summary>
    /// <param name="height">Pixels of the card. It is never narrower than the card: a slim picture grows instead, about its middle.</param>
    public static RenderTarget Make(Texture picture, Texture? sky, float height)
    {
        var aspect = picture.Width / (float)picture.Height;
        var middle = Above + (height / 2);
        height = Math.Max(height, Card / aspect);
        return Draw(picture, sky, middle - (height / 2), new(height * aspect, height),
            [(0, 0), (FadeAbove / height, 1), (1 - (FadeBelow / height), 1), (1, 0)]);
    }

    /// <summary>The same for a picture of the Moon on nothing.</summary>
    public static RenderTarget AddMoon(Texture picture, Texture? sky) => Draw(picture, sky, 2 * Above, new(MoonSize), [(0, 1), (1, 1)]);

    /// <param name="rows">How much of the picture is seen, from its top to its end.</param>
    private static RenderTarget Draw(Texture picture, Texture? sky, float top, Vector2 size, ReadOnlySpan<(float Down, float Alpha)> rows)
    {
        var target = RenderTarget.Take((int)Card, (int)Card, 0);
        if (!Gpu.IsOpen)
            return target;
        if (sky != null)
            Gpu.Copy(sky, target);
        Gpu.Push(target);
        if (sky == null)
            Gpu.Clear(new(0, 0, 0));
        using var mesh = Strip(top, size, rows);
        using var material = new Material(Resources.Load<Material>("Materials/Interface/picture")!);
        material.Set("_MainTex", picture);
        Gpu.Draw(mesh, Matrix4.Identity, material);
        Gpu.Pop();
        return target;
    }

    private static Mesh Strip(float top, Vector2 size, ReadOnlySpan<(float Down, float Alpha)> rows)
    {
        var (left, right) = (0.5f - (size.X / Card / 2), 0.5f + (size.X / Card / 2));
        var (positions, uvs, colors) = (new Vector3[2 * rows.Length], new Vector2[2 * rows.Length], new Color[2 * rows.Length]);
        var triangles = new List<int>();
        for (var i = 0; i < rows.Length; i++)
        {
            var (down, alpha) = rows[i];
            var y = 1 - ((top + (down * size.Y)) / Card);
            (positions[2 * i], positions[(2 * i) + 1]) = (new(left, y, 0), new(right, y, 0));
            (uvs[2 * i], uvs[(2 * i) + 1]) = (new(0, 1 - down), new(1, 1 - down));
            colors[2 * i] = colors[(2 * i) + 1] = new(1, 1, 1, alpha);
            if (i > 0)
                triangles.AddRange([(2 * i) - 2, (2 * i) - 1, 2 * i, 2 * i, (2 * i) - 1, (2 * i) + 1]);
        }

        var mesh = new Mesh();
        mesh.SetPositions(positions);
        mesh.SetUv0(uvs);
        mesh.SetColors(colors);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }
}
