namespace Ostrel;

public partial class SpriteText
{
    private const string MeshName = "TextMeshObject";
    private static readonly PropertyId _alphaId = "_Alpha";

    private TextMesh? _mesh;
    private Material? _textMaterial;

    /// <summary>Takes the place of the font's material. One with an opacity of its own gets the control's there.</summary>
    public Material? TextMaterial
    {
        get => _mesh?.SharedMaterial;
        set
        {
            Mesh.SharedMaterial = (_textMaterial = value) ?? Font?.Material;
            if (value?.Has(_alphaId) == true)
                value.Set(_alphaId, FinalAlpha);
        }
    }

    private TextMesh Mesh => _mesh ??= SceneObject.Find(MeshName)?.Get<TextMesh>() ?? new SceneObject(MeshName, SceneObject).Add<TextMesh>();

    /// <summary>Writes a link's colour into the drawn text.</summary>
    public void ColorizeHref(HrefInfo hrefInfo, bool updateMesh)
    {
        // Whoever heard of a touch may have written another text meanwhile, in which the link isn't.
        if (Analyzer is not { } links || !links.Hrefs.Contains(hrefInfo))
            return;
        var (start, color) = (HrefAnalyzer.GetColorPosition(hrefInfo), links.GetColorString(hrefInfo));
        if (start + color.Length > DisplayString.Length)
            return;
        DisplayString = string.Concat(DisplayString.AsSpan(0, start), color, DisplayString.AsSpan(start + color.Length));
        if (updateMesh)
            UpdateMesh();
    }

    public void UpdateMesh()
    {
        if (Font?.Font is not { } used)
            return;
        var mesh = Mesh;
        (mesh.Text, mesh.Style, mesh.LineSpacing, mesh.SharedMaterial) = (DisplayString, StyleOf(used, false), LineSpacing, _textMaterial ?? Font.Material);
        mesh.Anchor = HorizontalAlignment switch
        {
            HorizontalAlignment.Left => Ostrel.Anchor.MiddleLeft,
            HorizontalAlignment.Right => Ostrel.Anchor.MiddleRight,
            _ => Ostrel.Anchor.MiddleCenter
        };
        mesh.SceneObject.LocalPosition = new(((int)HorizontalAlignment - 1) * _laidOutSize.X / 2, 0, 0);
        UpdateColor();
        OnUpdateMesh?.Invoke();
    }

    private void UpdateColor()
    {
        if (_mesh == null)
            return;
        var shown = Color with { A = Color.A * FinalAlpha };
        if (shown == FinalColor && _mesh.Color == shown)
            return;
        _mesh.Color = FinalColor = shown;
        if (_mesh.SharedMaterial is { } material && material != Font?.Font?.Material && material.Has(_alphaId))
            material.Set(_alphaId, FinalAlpha);
    }
}
