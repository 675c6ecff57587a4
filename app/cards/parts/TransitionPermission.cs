using Ostrel.Interface.Media;

namespace Ostrel.NoctovaPro;

/// <summary>While one screen gives way to another, pictures wait: nothing else moves then.</summary>
public sealed class TransitionPermission : AnimationPermission
{
    private NavigationManager? _navigation;

    public override bool AnimationAllowed => (_navigation ??= ServiceInitializer.Instance<NavigationManager>()) is not { IsTransitInProgress: true };
}
