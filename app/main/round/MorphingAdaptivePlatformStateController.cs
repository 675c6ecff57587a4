namespace Ostrel.NoctovaPro;

/// <summary>A face whose icon people know in another form on Apple's systems.</summary>
public class MorphingAdaptivePlatformStateController : MorphingStateController
{
    public AnimatedSprite iosMorphingAnimation { get; set; } = null!;

    /// <summary>On all other systems.</summary>
    public AnimatedSprite androidMorphingAnimation { get; set; } = null!;

    /// <summary>Chooses between the two.</summary>
    public void Init()
    {
        var isApple = OperatingSystem.IsMacOS();
        morphingAnimation = isApple ? iosMorphingAnimation : androidMorphingAnimation;
        (isApple ? androidMorphingAnimation : iosMorphingAnimation)?.SetActive(false);
    }

    protected override void OnCreate()
    {
        Init();
        base.OnCreate();
    }
}
