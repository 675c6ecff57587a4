using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Names of the sky keep off the controls: half of one beside a bar, or one that shines through it, can't be read.
public sealed partial class MainScreenControlsRoot
{
    private void ConnectNames()
    {
        if (SceneObject.FindAny<CaptionsScript>() is { } names)
            On(() => names.FindControls = FindControls, () => names.FindControls = null);
    }

    private void FindControls(List<(Vector2 Middle, Vector2 Half)> rooms)
    {
        foreach (var control in (ReadOnlySpan<Control>)[TimeMachine, MainButtonsBar, FastSettings])
            if (control.IsRunning && control.FinalAlpha > 0)
                rooms.Add((control.PixelPosition, control.PixelSize / 2));
    }
}
