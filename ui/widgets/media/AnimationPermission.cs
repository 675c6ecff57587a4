namespace Ostrel.Interface.Media;

/// <summary>Asked in each frame whether a picture may go on fading in.</summary>
public class AnimationPermission : Component
{
    public virtual bool AnimationAllowed => true;
}
