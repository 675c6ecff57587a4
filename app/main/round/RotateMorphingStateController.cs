using System.Numerics;
using Ostrel.Orvid;

namespace Ostrel.NoctovaPro;

/// <summary>The compass: its needle turns with the machine, in a ring that stays.</summary>
public class RotateMorphingStateController : MorphingStateController, ICompassObserver
{
    /// <summary>Degrees of the needle at a heading of 0.</summary>
    public float startCompasAngle { get; set; }
    public AnimatedSprite compassBezelMorphingAnimation { get; set; } = null!;

    public override void ShowByDefault(bool setFirstFrame)
    {
        base.ShowByDefault(setFirstFrame);
        LocationManager.Instance?.AttachCompassListener(this);
        if (setFirstFrame)
        {
            compassBezelMorphingAnimation.Pause();
            compassBezelMorphingAnimation.Frame = 0;
        }

        compassBezelMorphingAnimation.SetActive(true);
    }

    public override void Show(Action? completion)
    {
        base.Show(completion);
        compassBezelMorphingAnimation.Play(false, false, false);
    }

    public override void Hide(Action? completion)
    {
        StopObserving();
        base.Hide(completion);
        compassBezelMorphingAnimation.Play(true, false, false);
    }

    protected override void OnUpdate()
    {
        var degrees = startCompasAngle + (ServiceInitializer.Instance<ARGyroCompass>()?.Heading ?? 0);
        morphingAnimation.SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians((float)degrees));
    }

    protected override void OnDestroy()
    {
        StopObserving();
        base.OnDestroy();
    }

    protected override void OnMorphingHideFinished(Action? completion)
    {
        compassBezelMorphingAnimation.SetActive(false);
        base.OnMorphingHideFinished(completion);
    }

    private void StopObserving()
    {
        if (LocationManager.HasInstance)
            LocationManager.Instance?.DetachCompassListener(this);
    }
}
