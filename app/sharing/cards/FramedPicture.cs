using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Sets the picture of an object or event into the card's own sky, so that its subject stands above the glass.</summary>
internal static class FramedPicture
{
    // Pixels of the card. The picture's own sky passes into the card's at both ends, above behind the credit and below behind the glass.
    private const float Above = 48, FadeAbove = 60, FadeBelow = 40;
    private const float Card = BaseSharing.DefaultSharingSize;

    /// <summary>So that a subject in its middle stands above the glass, which hides no more than its lower end.</summary>
    public const float UsualHeight = 750;

    /// <summary>The whole card's ground. The caller returns it.</summary>
    /// <param name="height">Pixels of the card.</param>
    public static RenderTarget Make(Texture picture, Texture? sky, float height)
    {
        var target = RenderTarget.Take((int)Card, (int)Card, 0);
        if (!Gpu.IsOpen)
            return target;
        if (sky != null)
            Gpu.Copy(sky, target);
        Gpu.Push(target);
        if (sky == null)
            Gpu.Clear(new(0, 0, 0));
        using var mesh = Strip(picture.Width / (float)picture.Height, height);
        using var material = new Material(Resources.Load<Material>("Materials/Interface/picture")!);
        material.Set("_MainTex", picture);
        Gpu.Draw(mesh, Matrix4.Identity, material);
        Gpu.Pop();
        return target;
    }

    /// <summary>It is never narrower than the card: a slim picture grows instead.</summary>
    private static Mesh Strip(float aspect, float wanted)
    {
        var height = Math.Max(wanted, Card / aspect);
        var (left, right) = (0.5f - (height * aspect / Card / 2), 0.5f + (height * aspect / Card / 2));
        ReadOnlySpan<(float Down, float Alpha)> rows = [(0, 0), (FadeAbove / height, 1), (1 - (FadeBelow / height), 1), (1, 0)];
        var (positions, uvs, colors) = (new Vector3[2 * rows.Length], new Vector2[2 * rows.Length], new Color[2 * rows.Length]);
        for (var i = 0; i < rows.Length; i++)
        {
            var (down, alpha) = rows[i];
            var y = 1 - ((Above + (down * height)) / Card);
            (positions[2 * i], positions[(2 * i) + 1]) = (new(left, y, 0), new(right, y, 0));
            (uvs[2 * i], uvs[(2 * i) + 1]) = (new(0, 1 - down), new(1, 1 - down));
            colors[2 * i] = colors[(2 * i) + 1] = new(1, 1, 1, alpha);
        }

        var mesh = new Mesh();
        mesh.SetPositions(positions);
        mesh.SetUv0(uvs);
        mesh.SetColors(colors);
        mesh.SetTriangles([0, 1, 2, 2, 1, 3, 2, 3, 4, 4, 3, 5, 4, 5, 6, 6, 5, 7]);
        return mesh;
    }
}
