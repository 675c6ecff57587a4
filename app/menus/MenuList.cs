using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>The rows of a menu. It tells wherever it has come to, so that the menu can come back there.</summary>
public sealed class MenuList : NewMenuList
{
    private Vector2 _prevSize;
    private double _toldPosition;

    public event MenuListScrollHandler? ListScrolled;

    public override void OnLayout()
    {
        if ((PixelSize - _prevSize).LengthSquared() >= 1e-10f)
        {
            _prevSize = PixelSize;
            SimpleResetContent();
        }

        base.OnLayout();
        if (ScrollPosition == _toldPosition)
            return;
        _toldPosition = ScrollPosition;
        ListScrolled?.Invoke((float)ScrollPosition);
    }

    /// <summary>It follows its own size instead of the window's.</summary>
    protected override void OnStart() { }
}
