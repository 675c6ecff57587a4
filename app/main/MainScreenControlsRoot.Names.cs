using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Names of the sky keep off the controls: half of one beside a bar, or one that shines through it, can't be read.
public sealed partial class MainScreenControlsRoot
{
    private void ConnectNames()
    {
        if (SceneObject.FindAny<CaptionsScript>() is { } names)
            On(() => names.IsRoomTaken = IsUnderControl, () => names.IsRoomTaken = null);
    }

    /// <param name="middle">Pixels from that of the screen.</param>
    /// <param name="half">Of the name's size.</param>
    private bool IsUnderControl(Vector2 middle, Vector2 half) =>
        IsUnder(TimeMachine, middle, half) || IsUnder(MainButtonsBar, middle, half) || IsUnder(FastSettings, middle, half);

    private static bool IsUnder(Control control, Vector2 middle, Vector2 half)
    {
        var (apart, reach) = (Vector2.Abs(control.position - middle), (control.size / 2) + half);
        return control.IsRunning && control.FinalAlpha > 0 && apart.X < reach.X && apart.Y < reach.Y;
    }
}
