using Ostrel.Interface.Media;

namespace Ostrel.NoctovaPro;

/// <summary>Pictures wait with fading in until the screens stand still.</summary>
public sealed class NxProMediaAnimationPermission : AnimationPermission
{
    private NavigationManager? _navigation;

    public override bool AnimationAllowed => (_navigation ??= ServiceInitializer.Instance<NavigationManager>()) is not { IsTransitInProgress: true };
}

/// <summary>For templates with pictures.</summary>
internal static class MediaPictureExtensions
{
    /// <summary>It fades in only while no screen changes.</summary>
    public static MediaPicture WaitForScreens(this MediaPicture picture)
    {
        picture.SceneObject.Get<AlphaAnimator>()!.Permission = picture.SceneObject.Add<NxProMediaAnimationPermission>();
        return picture;
    }
}
