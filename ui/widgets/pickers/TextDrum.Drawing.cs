namespace Ostrel;

// The texts on the front of the drum. Nothing is done while it stands.
public partial class TextDrum
{
    // At the edge a text is too flat to be read.
    private const float LeastCosine = 0.2f;
    private const float OtherItems = 0.6f;

    private readonly List<(TextMesh Mesh, int? Index)> _slots = [];
    private (double Position, float Scale, Color Color) _shown;

    public SpriteFontDefinition Font { get; set; } = InterfaceFonts.Regular;

    /// <summary>In points.</summary>
    public int FontSize { get; set; } = 20;
    public string FontSizeTag { get; set; } = "";

    /// <summary>The texts are others now.</summary>
    public void Invalidate()
    {
        for (var i = 0; i < _slots.Count; i++)
            _slots[i] = (_slots[i].Mesh, null);
        _shown = default;
    }

    public override void ColorizeByTag(Func<string, Color> colorByKey)
    {
        base.ColorizeByTag(colorByKey);
        if (FontSizeTag.Length > 0)
            FontSize = Styles.Instance.FontSizeByKey(FontSizeTag);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var now = (_scrollPosition, PixelScale, Color with { A = Color.A * FinalAlpha });
        if (now == _shown)
            return;
        _shown = now;

        // A quarter of the drum to both sides, and each item keeps its place in the row of meshes.
        var reach = (ItemCount / 4) + 1;
        while (_slots.Count < (2 * reach) + 1)
            _slots.Add((new SceneObject("item", SceneObject).Add<TextMesh>(mesh => mesh.Anchor = Ostrel.Anchor.MiddleCenter), null));
        var middle = CurrentIndex;
        for (var index = middle - reach; index <= middle + reach; index++)
            Show((int)MathEx.Remainder(index, _slots.Count), index, index == middle);
    }

    private void Show(int slot, int index, bool isMiddle)
    {
        var mesh = _slots[slot].Mesh;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians((float)(_scrollPosition - (index * Step))));
        var isSeen = cos > LeastCosine && index >= MinIndex && index <= MaxIndex;
        mesh.SceneObject.Active = isSeen;
        if (!isSeen)
            return;
        if (_slots[slot].Index != index)
        {
            _slots[slot] = (mesh, index);
            mesh.Text = GetString(index);
        }

        mesh.Style = new TextStyle(Font.Font!, Math.Max(1, (int)(FontSize * PixelScale)));
        mesh.SharedMaterial = Font.Material;
        mesh.Color = _shown.Color with { A = _shown.Color.A * (isMiddle ? 1 : OtherItems * cos) };
        mesh.SceneObject.LocalPosition = new(0, DrumRadius * PixelScale * sin, 0);
        mesh.SceneObject.LocalScale = new(1, cos, 1);
    }
}
