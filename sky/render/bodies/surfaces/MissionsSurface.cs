namespace Ostrel.Sky;

/// <summary>Shows nothing itself: it tells the sky when the craft of a body are wanted.</summary>
public class MissionsSurface : BaseSurface
{
    public override bool IsReady => true;
    public override void OnEnableSurface() => SkyCoreBase.SurfaceEnabled(this);
    public override void OnDisableSurface() => SkyCoreBase.SurfaceDisabled(this);
    public override void UpdateTransformation() { }
}
