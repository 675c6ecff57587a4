namespace Ostrel.Sky;

/// <summary>The clock of the program's sky. Its speed can be read, but moves nothing: the time is set from outside, or is the real one.</summary>
public sealed class NxProTimeManager : TimeManager
{
    public override double Update(float deltaTime) => base.Update(0);
}
