namespace Ostrel.Sky;

public class InfoState : IInfoState
{
    static InfoState() => Engine.OnReset(() => SurfaceFade = StarFade = 1);

    /// <summary>How much of all bodies and of all stars is drawn.</summary>
    public static float SurfaceFade { get; set; } = 1;
    public static float StarFade { get; set; } = 1;

    public float Fade { get; set; } = 1;
    public bool IsInfoMode { get; set; }
    public SkyObject? SkyObject { get; set; }
    public SkyObject? PrevSkyObject { get; set; }
    public float FlyProgress { get; set; }
    public bool IsAnimating { get; set; }
    public float ScreenGap => Math.Max(SkyScreen.Width, SkyScreen.Height) * 1.5f / Math.Min(SkyScreen.Width, SkyScreen.Height);

    public void Reset()
    {
        FlyProgress = 0;
        IsAnimating = false;
        IsInfoMode = false;
        Fade = 1;
        PrevSkyObject = null;
    }

    public float CommonAnimationAlpha(SkyObject? obj, float objInfoFade)
    {
        if (Ostrel.Sky.SkyObject.AreObjectsEqual(obj, SkyObject))
            return IsInfoMode ? FlyProgress : 1;
        return IsInfoMode && Ostrel.Sky.SkyObject.AreObjectsEqual(obj, PrevSkyObject) ? 1 - FlyProgress : objInfoFade;
    }

    public float FadeOf(SkyObject? obj) => obj is SolarObject ? SurfaceFade : obj?.Type == SkyObjectType.Star ? StarFade : Fade;

    public float AnimationAlpha(SkyObject obj, double jd)
    {
        var fade = FadeOf(obj);
        if (obj.Type != SkyObjectType.Mission)
            return CommonAnimationAlpha(obj, fade);

        // A spacecraft stays while the body that it belongs to is looked at.
        var parent = (obj as SolarObject)?.Parent(jd);
        var ofParent = 0f;
        if (SkyObject is SolarObject && SkyObject.IsEqualTo(parent))
            ofParent = CommonAnimationAlpha(SkyObject, fade);
        if (PrevSkyObject is SolarObject && PrevSkyObject.IsEqualTo(parent))
            ofParent = Math.Max(ofParent, CommonAnimationAlpha(PrevSkyObject, fade));
        return Math.Max(CommonAnimationAlpha(obj, fade), ofParent);
    }

    public virtual float AnimationSpeed(float speed) => speed;
}
