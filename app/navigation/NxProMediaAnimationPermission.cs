using Ostrel.Interface.Media;

namespace Ostrel.NoctovaPro;

/// <summary>Pictures wait with fading in until the screens stand still.</summary>
public sealed class NxProMediaAnimationPermission : AnimationPermission
{
    private NavigationManager? _navigation;

    public override bool AnimationAllowed => (_navigation ??= ServiceInitializer.Instance<NavigationManager>()) is not { IsTransitInProgress: true };
}
