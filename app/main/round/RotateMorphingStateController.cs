/*
 * Turns the needle on each update by the heading of ARGyroCompass, and plays the bezel's sheet
 * beside the needle's. ShowByDefault attaches the face as a compass listener, which Show reaches
 * through the base class; Hide and OnDestroy detach it.
 */
using System.Numerics;
using Ostrel.Orvid;

namespace Ostrel.NoctovaPro;

/// <summary>The compass: its needle turns with the machine, in a ring that stays.</summary>
public class RotateMorphingStateController : MorphingStateController, ICompassObserver
{
    /// <summary>Degrees of the needle at a heading of 0.</summary>
    public float StartCompasAngle { get; set; }
    public AnimatedSprite CompassBezelMorphingAnimation { get; set; } = null!;

    public override void ShowByDefault(bool setFirstFrame)
    {
        base.ShowByDefault(setFirstFrame);
        LocationManager.Instance?.AttachCompassListener(this);
        if (setFirstFrame)
        {
            CompassBezelMorphingAnimation.Pause();
            CompassBezelMorphingAnimation.Frame = 0;
        }

        CompassBezelMorphingAnimation.SetActive(true);
    }

    public override void Show(Action? completion)
    {
        base.Show(completion);
        // No handler is set on the bezel: the needle's sheet alone reports the end of a change.
        CompassBezelMorphingAnimation.Play(false, false, false);
    }

    public override void Hide(Action? completion)
    {
        StopObserving();
        base.Hide(completion);
        CompassBezelMorphingAnimation.Play(true, false, false);
    }

    protected override void OnUpdate()
    {
        // Without a compass the heading counts as 0. A start angle of 10 and a heading of 90 give
        // 100 degrees about z.
        var degrees = StartCompasAngle + (ServiceInitializer.Instance<ARGyroCompass>()?.Heading ?? 0);
        MorphingAnimation.SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians((float)degrees));
    }

    protected override void OnDestroy()
    {
        StopObserving();
        base.OnDestroy();
    }

    protected override void OnMorphingHideFinished(Action? completion)
    {
        // Goes first, because the base call runs completion, with which the button moves on to its
        // next face.
        CompassBezelMorphingAnimation.SetActive(false);
        base.OnMorphingHideFinished(completion);
    }

    private void StopObserving()
    {
        // A face that was hidden and is then destroyed comes here twice.
        if (LocationManager.HasInstance)
            LocationManager.Instance?.DetachCompassListener(this);
    }
}
