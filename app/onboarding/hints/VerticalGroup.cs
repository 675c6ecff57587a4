namespace Ostrel.NoctovaPro.Hints;

/// <summary>Spreads controls evenly over its height, with half a gap above the first and below the last.</summary>
public sealed class VerticalGroup : Control
{
    /// <summary>From the top.</summary>
    public IReadOnlyList<Control> Controls { get; set; } = [];

    public override void OnLayout()
    {
        base.OnLayout();
        if (Controls.Count == 0)
            return;
        var free = Size(inPoints: true).Y;
        for (var i = 0; i < Controls.Count; i++)
            free -= Controls[i].DesignSize.Y;
        var gap = Math.Max(0, WholePixel(free / Controls.Count));
        var offset = gap / 2;
        for (var i = 0; i < Controls.Count; i++)
        {
            var control = Controls[i];
            (control.BorderMin, control.BorderMax) = (control.BorderMin with { Y = 0 }, control.BorderMax with { Y = WholePixel(offset) });
            offset += gap + control.DesignSize.Y;
        }
    }
}
