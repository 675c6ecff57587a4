namespace Ostrel.NoctovaPro;

/// <summary>What floats on the map: the header at the left and the legend at the right, or below it in a narrow window.</summary>
public sealed class EventVisibilityMapRoom : Control
{
    private const float Gap = 8;
    private const float WidestHeader = 376;

    // Set in the template.
    public EventVisibilityMapHeader Header { get; set; } = null!;
    public EventVisibilityMapLegend Legend { get; set; } = null!;

    public override void OnLayout()
    {
        base.OnLayout();
        var width = Size(true).X;
        Header.DesignSize = Header.DesignSize with { X = Math.Min(WidestHeader, width - (2 * Gap)) };
        Legend.RoomAbove = Device.IsPortrait ? Header.DesignSize.Y + Gap : 0;
    }
}
