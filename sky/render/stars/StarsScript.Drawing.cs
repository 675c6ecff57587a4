namespace Ostrel.Sky;

public partial class StarsScript
{
    private static readonly PropertyId _mainTexId = "_MainTex";

    private bool _prevSupportStarTwinkle;
    private int? _reportedStar;
    private Texture? _pictures;

    // How sizes grow with the zoom and with the brightness setting, and by how much each band of fainter stars stays behind.
    public float ScaleFactor { get; set; } = 64;
    public float MinMagnitude { get; set; }
    public float MaxMagnitude { get; set; } = 6;
    public float LayerFactor { get; set; } = 6;

    /// <summary>How large a star looks, in device pixels; 0 without a place in a mesh.</summary>
    public float StarVisualRadius(Star star)
    {
        if (PlaceOf(star) is not ({ } mesh, _))
            return 0;
        return mesh < 2 ? FirstShaderRadius(Stars[mesh].Scale * star.MagnitudeIndex * 0.5f) : Stars[mesh].Scale;
    }

    public static float FirstShaderRadius(float radius) => Math.Clamp(radius, StarSize.MinRadius, 8 * StarSize.MinRadius);

    public static float Limit(int bufferIndex, float magnitude, float scale) =>
        20 - (10 * (MathF.Pow(magnitude, 0.6f) + 1) * (MathF.Sqrt(Math.Abs(scale)) + 1));

    protected override void OnStart()
    {
        LoadTextures();
        UpdateStarTwinkle(_prevSupportStarTwinkle = VisualState.SupportStarTwinkle?.Invoke() ?? false);
    }

    protected override void OnUpdate()
    {
        if (SkyCoreBase.Viewer is not { } viewer)
            return;
        SceneObject.Rotation = viewer.AstroToScene(QuaternionD.Identity, fixedCameraMode: false);

        var twinkle = VisualState.SupportStarTwinkle?.Invoke() ?? false;
        if (twinkle != _prevSupportStarTwinkle)
            UpdateStarTwinkle(_prevSupportStarTwinkle = twinkle);

        if (Trails != null)
        {
            var isMoving = (VisualState.SupportStarTrails?.Invoke() ?? false) && viewer.TrackedObject == null && _timeData != null;
            Trails.TailAngle = isMoving ? (float)(_timeData!.JdStep * 360 * Math.Clamp((viewer.UniversalFieldOfView / 30) - 1, 0, 1)) : 0;
        }
        ShowSelectedStar(SkyCoreBase.SelectedObject as Star);
    }

    protected override void OnDestroy()
    {
        _pictures?.Dispose();
    }

    /// <summary>Stars in all colours.</summary>
    protected virtual void LoadTextures()
    {
        _pictures = TextureLoader.LoadMipMappedTexture("Textures/Stars/Main/");
        foreach (var mesh in Stars)
            mesh.Renderer.Material?.Set(_mainTexId, _pictures);
    }

    /// <summary>Pixels for each unit of half size in a mesh, from the brightness setting and the viewer's scale. Fainter meshes come out later.</summary>
    protected virtual float RadiusScale(int bufferIndex, float magnitude, float scale)
    {
        var zoom = Math.Clamp(scale, 0, 1);
        var size = (zoom * ScaleFactor) + float.Lerp(MinMagnitude, MaxMagnitude, Math.Clamp(magnitude, 0, 1))
            - (Math.Clamp(bufferIndex - 1, 0, 2) * LayerFactor);
        return ((magnitude * magnitude) + 1) * ((zoom * zoom) + 1) * Math.Max(size, 0) * Utils.PixelScale(0);
    }

    /// <summary>A mesh that would be smaller than the least radius fades instead.</summary>
    protected virtual void SetStarParameters(float magnitude, float scale)
    {
        for (var i = 0; i < Stars.Count; i++)
        {
            var radius = RadiusScale(i, magnitude, scale);
            if (i >= 2)
                (Stars[i].Alpha, radius) = (Math.Min(radius / StarSize.MinRadius, 1), Math.Max(radius, StarSize.MinRadius));
            (Stars[i].Scale, Stars[i].Limit) = (radius, Limit(i, magnitude, scale));
        }
    }

    protected virtual void SetAdditionalParams(StarMesh who) { }

    /// <summary>How large a star of a mesh is drawn, in pixels.</summary>
    protected virtual float DrawnRadius(float magnitude, int mesh) => Stars[mesh].Scale * StarSize.MeshRadius(magnitude);

    private void ShowSelectedStar(Star? star)
    {
        if (StarSelectedScript == null)
            return;
        var place = star == null ? null : PlaceOf(star);
        if (star != null && place == null && star.Id != _reportedStar)
            Log.Warning($"The chosen star {star.Id} has no place in the star field");
        _reportedStar = place == null ? star?.Id : null;
        if (place is var (mesh, magnitude))
            StarSelectedScript.Show(star, DrawnRadius(magnitude, mesh), _pictures);
        else
            StarSelectedScript.Show(null, 0, null);
    }

    /// <summary>Faint stars never twinkle.</summary>
    private void UpdateStarTwinkle(bool isOn)
    {
        foreach (var mesh in Stars.Where(static mesh => mesh.IsBright))
        {
            mesh.Renderer.Material?.Keyword("TWINKLE_ON", isOn);
            mesh.Renderer.Material?.Keyword("TWINKLE_OFF", !isOn);
        }
    }

    /// <summary>The mesh that draws a star, and the magnitude there.</summary>
    /// <remarks>That of a double star is less in a close view, where each of the two has its own.</remarks>
    protected (int Mesh, float Magnitude)? PlaceOf(Star star)
    {
        if (Index.TryGetSlot(star.Id, out var slot) && StarIndex.MeshOf(slot) is var mesh && mesh < Stars.Count)
            return (mesh, StarMeshes[mesh]!.Normals[4 * (slot % StarIndex.SlotsPerMesh)].Z);
        return _deep >= 0 && Data.TychoNumber.Of(star.Id) != null ? (_deep, star.Magnitude) : null;
    }
}
