namespace Ostrel.NoctovaPro;

/// <summary>The room of the month's pages. A notch of the wheel turns one, unless the window is so low that the column has to scroll.</summary>
public sealed class CalendarColumn : ListControl
{
    private float _wheelRest;
    private float _shownHeight;

    public CalendarGridControl Grid { get; set; } = null!;

    public override int ItemCount(int section) => 1;
    public override float GetItemSpace(int section, int index) => Grid.DesignSize.Y;
    public override Control CreateItem(int section, int index) => Grid;
    public override bool WillItemDestroy(Control ctrl, int section, int index) => false;

    public override void OnLayout()
    {
        var room = Size(inPoints: true);
        Grid.Fit(room.X, room.Y);
        if (_shownHeight != Grid.DesignSize.Y)
        {
            _shownHeight = Grid.DesignSize.Y;
            SimpleResetContent();
        }

        base.OnLayout();
    }

    public override void OnWheel(float wheel)
    {
        if (CanScrollContent)
        {
            base.OnWheel(wheel);
            return;
        }

        // Touchpads send parts of a notch.
        _wheelRest = _wheelRest * wheel < 0 ? wheel : _wheelRest + wheel;
        if (Math.Abs(_wheelRest) < 0.999f)
            return;
        Grid.MoveToTarget(-Math.Sign(_wheelRest));
        _wheelRest = 0;
    }
}
