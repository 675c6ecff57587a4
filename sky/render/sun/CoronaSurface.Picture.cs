/*
 * Draws the corona's light into a square picture and builds the planes that carry it.
 * RenderCorona, called by UpdateMaterial while the star is large enough, takes the target at first
 * need and keeps it until OnDisable returns it. The plane mesh is static and shared by the
 * coronas: OnEnable has CreateMesh build it if there is none, and an engine reset drops it.
 */
using System.Numerics;

namespace Ostrel.Sky;

// The picture of the corona and the planes that show it.
public partial class CoronaSurface
{
    private const int WeakResolution = 256, GoodQuality = 9, FirstHalfFloat = 512;

    private static Mesh? _planeMesh;
    private RenderTarget? _coronaTexture;

    static CoronaSurface() => Engine.OnReset(() =>
    {
        _planeMesh?.Dispose();
        _planeMesh = null;
    });

    public int StarCoronaResolution => Math.Min(Resolution, Device.Quality < GoodQuality ? WeakResolution : 1024);

    private void RenderCorona()
    {
        if (_coronaMaterial is not { } material || RingMesh is not { } ring || !Gpu.IsOpen)
            return;
        material.Set(_colorId, MainColor);

        // One turn of the noise; its picture repeats.
        material.Set(_phaseId, (float)(Clock.Game / 90 % 1));
        if (_coronaTexture == null)
        {
            // Size and format hold until the next disable: a Resolution of 1024 gives half floats
            // at quality 9, where supported, but 256 and Rgba8 at quality 8.
            var side = StarCoronaResolution;
            _coronaTexture = RenderTarget.Take(side, side, 0, side >= FirstHalfFloat && Gpu.Supports(PixelFormat.Half) ? PixelFormat.Half : PixelFormat.Rgba8);
        }
        Gpu.Push(_coronaTexture);
        Gpu.Clear(new Color(0, 0, 0, 0), depth: false);
        // Maps -1 to 1 in the ring onto 0 to 1: x = -1 lands at 0.5 - 0.5 = 0.
        Gpu.Draw(ring, Matrix4.Place(new Vector3(0.5f, 0.5f, 0), Quaternion.Identity, new Vector3(0.5f)), material);
        Gpu.Pop();
    }

    private Mesh CreateMesh()
    {
        var (positions, normals, uvs, triangles) = (new List<Vector3>(), new List<Vector3>(), new List<Vector2>(), new List<int>());
        // The random source is shared, so seeding it must not disturb what others draw from it;
        // the state is put back below.
        var before = RandomSource.State;
        RandomSource.Seed(Seed);
        for (var i = 0; i < PlaneCount; i++)
        {
            var turn = RandomSource.Rotation;
            var (right, up, normal) = (Vector3.Transform(Vector3.UnitX, turn), Vector3.Transform(Vector3.UnitY, turn), Vector3.Transform(Vector3.UnitZ, turn));
            var first = positions.Count;
            positions.AddRange([(up - right) * Radius, (right + up) * Radius, (-right - up) * Radius, (right - up) * Radius]);
            normals.AddRange([normal, normal, normal, normal]);
            uvs.AddRange([new(0, 1), new(1, 1), new(0, 0), new(1, 0)]);
            // The two triangles share an edge; the third plane starts at 8 and gets 8, 9, 10 and
            // 10, 9, 11.
            triangles.AddRange([first, first + 1, first + 2, first + 2, first + 1, first + 3]);
        }
        RandomSource.State = before;
        var mesh = new Mesh { Name = "corona" };
        mesh.SetPositions([.. positions]);
        mesh.SetNormals([.. normals]);
        mesh.SetUv0([.. uvs]);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }
}
