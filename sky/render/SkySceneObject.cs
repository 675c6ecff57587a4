namespace Ostrel.Sky;

/// <summary>Draws one object of the sky.</summary>
public abstract class SkySceneObject : Component
{
    public abstract SkyObject SkyObject { get; }
}
