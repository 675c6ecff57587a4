using System.Collections;
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Builds the band of the Milky Way.</summary>
internal static class MilkyWayBand
{
    /// <summary>Of the picture.</summary>
    public const double PixelsPerDegree = 4096 / 360.0;

    private const int Around = 72, Up = 18;

    // Degrees to both sides of the plane.
    private const float HalfBand = 22.5f;

    // Steps of a screen's brightness.
    private const float Faint = 0.4f;

    /// <summary>How many cells of the mesh have a pixel at least as bright, for each brightness of 0 to 255.</summary>
    private static readonly int[] _cellsFrom = new int[256];

    /// <summary>The mean colour of each cell.</summary>
    private static readonly Vector3[] _lights = new Vector3[Around * Up];

    /// <summary>The picture in a direction of its own axes, without its fine clouds.</summary>
    public static Vector3 LightAt(Vector3D direction)
    {
        var (x, y) = (((Math.Atan2(direction.X, direction.Z) / Math.Tau) + 0.5) * Around - 0.5,
            ((double.RadiansToDegrees(Math.Asin(Math.Clamp(direction.Y, -1, 1))) / HalfBand) + 1) / 2 * Up - 0.5);
        if (y <= -1 || y >= Up)
            return default;
        var (column, row) = ((int)Math.Floor(x), (int)Math.Floor(y));
        var (right, up) = ((float)(x - column), (float)(y - row));
        return Vector3.Lerp(Vector3.Lerp(Of(column, row), Of(column + 1, row), right), Vector3.Lerp(Of(column, row + 1), Of(column + 1, row + 1), right), up);

        static Vector3 Of(int column, int row) => row is < 0 or >= Up ? default : _lights[((column + Around) % Around * Up) + row];
    }

    /// <summary>The part of the mesh in which anything can be seen: two fifths of the band are black or nearly so.</summary>
    /// <param name="light">What the picture's white is on the screen, 1 for white.</param>
    public static int SeenCells(float light) => light * 255 < Faint ? 0 : _cellsFrom[(int)Math.Clamp(MathF.Ceiling(Faint / light), 1, 255)];

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var band = new SceneObject("MilkyWay") { Layer = SkyLayers.Stars };
        var renderer = band.Add<MeshRenderer>(it =>
            (it.Mesh, it.SharedMaterial) = (Resources.Load<Mesh>("Meshes/MilkyWay"), Resources.Load<Material>("Materials/MilkyWay")));
        var grain = new SceneObject("Grain", band).Add<MeshRenderer>(it =>
        {
            it.AsPoints = true;
            it.Own(new(Shader.Find("star-dust")));
        });
        grain.SceneObject.Add<MilkyWayGrain>(it => it.Renderer = grain).Follow(Resources.Load<Texture>("Textures/MilkyWay/Band"));
        band.Add<MilkyWayScript>(it => (it.Renderer, it.Grain) = (renderer, grain));
        yield break;
    }

    [Resource("Materials/MilkyWay")]
    private static Material MakeMaterial()
    {
        // All variants that will be drawn, so that none is compiled in the middle of a frame.
        Shader.Find("sky-picture+ADD");
        Shader.Find("sky-picture+ADD+ENLARGED");
        var material = new Material(Shader.Find("sky-picture")) { Queue = 1000 };
        material.Keyword("ADD", true);
        material.Set("_MainTex", Resources.Load<Texture>("Textures/MilkyWay/Band"));
        return material;
    }

    /// <summary>A band seen from inside, its brightest cells first; those without any light are left out.</summary>
    [Resource("Meshes/MilkyWay")]
    private static Mesh MakeMesh()
    {
        const int Row = Up + 1;
        var (places, uvs) = (new List<Vector3>(), new List<Vector2>());
        for (var i = 0; i <= Around; i++)
            for (var j = 0; j <= Up; j++)
            {
                var (sinL, cosL) = MathF.SinCos(float.DegreesToRadians((360f * i / Around) - 180));
                var (sinB, cosB) = MathF.SinCos(float.DegreesToRadians(HalfBand * ((2f * j / Up) - 1)));
                places.Add(new(sinL * cosB, sinB, cosL * cosB));
                uvs.Add(new(i / (float)Around, j / (float)Up));
            }
        var band = Resources.Load<Texture>("Textures/MilkyWay/Band");
        for (var cell = 0; band != null && cell < _lights.Length; cell++)
            _lights[cell] = Mean(band, cell / Up, cell % Up);
        var cells = Enumerable.Range(0, Around * Up).Select(cell => (Corner: (cell / Up * Row) + (cell % Up), Light: Brightest(band, cell / Up, cell % Up)))
            .Where(cell => cell.Light > 0).OrderByDescending(cell => cell.Light).ToList();
        for (var light = 0; light < _cellsFrom.Length; light++)
            _cellsFrom[light] = cells.Count(cell => cell.Light >= light);
        var mesh = new Mesh { Name = "milky-way", NeverCull = true };
        mesh.SetPositions([.. places]);
        mesh.SetUv0([.. uvs]);
        mesh.SetTriangles([.. cells.SelectMany(cell => Square(cell.Corner))]);
        return mesh;

        static int[] Square(int corner) => [corner + Row + 1, corner + Row, corner + 1, corner + 1, corner + Row, corner];
    }

    /// <summary>Of a cell and the pixels round it, which shine into it. The clouds are so soft that some of the pixels tell it.</summary>
    private static byte Brightest(Texture? band, int column, int row)
    {
        const int Step = 3;
        if (band == null)
            return 255;
        var (width, height) = (band.Width, band.Height);
        var pixels = band.Pixels();
        var bytes = pixels.Length / (width * height);
        var (brightest, last) = ((byte)0, Math.Min(((row + 1) * height / Up) + Step, height));
        for (var y = Math.Max((row * height / Up) - Step, 0); y < last; y += Step)
            for (var x = Math.Max((column * width / Around) - Step, 0); x < Math.Min(((column + 1) * width / Around) + Step, width); x += Step)
                for (var channel = 0; channel < 3; channel++)
                    brightest = Math.Max(brightest, pixels[(((y * width) + x) * bytes) + channel]);
        return brightest;
    }

    private static Vector3 Mean(Texture band, int column, int row)
    {
        const int Step = 4;
        var pixels = band.Pixels();
        var (width, height) = (band.Width, band.Height);
        var (bytes, sum, count) = (pixels.Length / (width * height), Vector3.Zero, 0);
        for (var y = row * height / Up; y < (row + 1) * height / Up; y += Step)
            for (var x = column * width / Around; x < (column + 1) * width / Around; x += Step)
            {
                var at = ((y * width) + x) * bytes;
                sum += new Vector3(pixels[at], pixels[at + 1], pixels[at + 2]);
                count++;
            }
        return sum / (255f * Math.Max(count, 1));
    }
}
