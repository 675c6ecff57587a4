using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>A list that scrolls a few controls which exist already.</summary>
public sealed class DynamicLayoutList : ListControl
{
    private Vector2 _prevSize;

    public IReadOnlyList<Control> Controls
    {
        get;
        set
        {
            field = value;
            foreach (var control in value)
                control.SceneObject.SetParent(SceneObject);
            ResetContent();
        }
    } = [];

    public override void Layout(Control? parent)
    {
        base.Layout(parent);
        if (PixelSize == _prevSize)
            return;
        _prevSize = PixelSize;
        ResetContent();
    }

    public override int SectionCount() => 1;
    public override int ItemCount(int section) => Controls.Count;
    public override Control CreateItem(int section, int index) => Controls[index];
    public override bool WillItemDestroy(Control ctrl, int section, int index) => false;
    public override float GetItemSpace(int section, int index) => Controls[index].DesignSize.Y;
}
