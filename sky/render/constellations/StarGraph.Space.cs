using System.Numerics;

namespace Ostrel.Sky;

// The plain form of a figure, which one can fly round: whole lines between stars in their depth, before a cloud of small ones.
public partial class StarGraph
{
    private static readonly PropertyId _alphaId = "_Alpha", _colorId = "_Color", _widthId = "_Width", _scaleId = "_Scale";
    private readonly List<Mesh> _meshes = [];

    public int FakeStarNumber { get; set; } = 100;
    public float FakeStarScale { get; set; } = 24;
    public float FakeStarDegree { get; set; } = 4;
    public float LineBaseAlpha { get; set; } = 0.4f;
    public float LineInfoAlpha { get; set; } = 0.2f;

    /// <summary>Between the middle of the stars and the place in which the figure's picture stands.</summary>
    protected Vector3 RotationCenter => ((Center() * 40) + Layout!.Center) / 2;

    /// <summary>How far a viewer stands off who looks along a direction at the stars.</summary>
    public virtual float FunCameraDistance(Vector3 ray)
    {
        var (center, middle) = (Layout!.Center, RotationCenter);
        var along = Vector3.Dot(center - middle, ray);
        var across = center - (middle + (along * ray));
        return Math.Min(middle.Length() * 1.25f, along + MathF.Sqrt(center.LengthSquared() - across.LengthSquared()));
    }

    protected virtual void SetMeshes()
    {
        FindChilds();
        Give(VerticesRenderer, CreateVerticesMesh());
        Give(LinesRenderer, CreateLinesMesh());
        Give(FakeStarsRenderer, CreateFakeStarsMesh());
    }

    protected virtual Mesh? CreateVerticesMesh() => StarGraphQuads.Stars(Graph!, Layout!) is { Count: > 0 } quads ? quads.ToMesh("Stars of a figure") : null;

    /// <summary>A quad for each line: it stands at the star that lights up first, and the normal is the other one.</summary>
    protected virtual Mesh? CreateLinesMesh()
    {
        var quads = new QuadData();
        if (Layout!.Steps.Count > 0)
            foreach (var (from, to) in Graph!.Arcs.Select(Layout.Oriented))
                foreach (var corner in QuadData.Corners)
                    quads.Add(Layout.Positions[from], Layout.Positions[to], default, corner);
        return quads.Count > 0 ? quads.ToMesh("Lines of a figure") : null;
    }

    protected virtual Mesh? CreateFakeStarsMesh()
    {
        var reach = 2 * MathF.Tan((float)double.DegreesToRadians(Constellation!.FramingFov / 2)) * FunCameraDistance(Center());
        var quads = new QuadData();
        for (var i = 0; i < FakeStarNumber; i++)
        {
            var place = RotationCenter + (RandomSource.InSphere * reach);
            var size = FakeStarScale * Math.Clamp(MathF.Pow(RandomSource.Value, FakeStarDegree), 0.2f, 1);
            foreach (var corner in QuadData.Corners)
                quads.Add(place, default, default, corner * size);
        }
        return quads.Count > 0 ? quads.ToMesh("Stars behind a figure") : null;
    }

    protected override void OnDestroy()
    {
        foreach (var mesh in _meshes)
            mesh.Dispose();
    }

    /// <summary>While one figure is featured, it shines and all others go.</summary>
    protected virtual void SetColors(IViewer viewer, float fade, float size)
    {
        var field = viewer.UniversalFieldOfView;
        var stars = _alpha * Math.Clamp((field - 0.01f) / 0.99f, 0, 1);
        var lines = Constellation!.ScaleBrightness(field) * _alpha;
        var isFeatured = fade < 1 && InfoState?.SkyObject == Constellation;
        var share = isFeatured ? fade : fade * fade * fade * fade;
        var rest = isFeatured ? 1 - fade : 0;
        var color = ConstellationColors.Lines;
        VerticesRenderer?.Material?.Set(_colorId, color with { A = color.A * ((stars * share) + rest) });
        LinesRenderer?.Material?.Set(_colorId, color with { A = color.A * ((lines * share) + rest) });
        LinesRenderer?.Material?.Set(_alphaId, ((1 - fade) * LineInfoAlpha) + (fade * LineBaseAlpha));
        LinesRenderer?.Material?.Set(_widthId, LineBaseWidth * Utils.PixelScale(1));
        FakeStarsRenderer?.Material?.Set(_scaleId, size);
        FakeStarsRenderer?.Material?.Set(_colorId, color with { A = color.A * rest * 0.8f });
    }

    private void Give(MeshRenderer? renderer, Mesh? mesh)
    {
        if (mesh != null)
            _meshes.Add(mesh);
        if (renderer != null)
            renderer.Mesh = mesh;
    }
}
