namespace Ostrel.NoctovaPro;

/// <summary>A face whose icon people know in another form on Apple's systems. No button uses it.</summary>
public class MorphingAdaptivePlatformStateController : MorphingStateController
{
    public AnimatedSprite IosMorphingAnimation { get; set; } = null!;

    /// <summary>On all other systems.</summary>
    public AnimatedSprite AndroidMorphingAnimation { get; set; } = null!;

    /// <summary>Chooses between the two.</summary>
    public void Init()
    {
        var isApple = OperatingSystem.IsMacOS();
        MorphingAnimation = isApple ? IosMorphingAnimation : AndroidMorphingAnimation;
        (isApple ? AndroidMorphingAnimation : IosMorphingAnimation)?.SetActive(false);
    }

    protected override void OnCreate()
    {
        Init();
        base.OnCreate();
    }
}
