namespace Ostrel;

/// <summary>What a routine may yield to go on later.</summary>
public static class Wait
{
    /// <summary>The picture of this frame is finished and can be read.</summary>
    public static object EndOfFrame { get; } = new();

    public static object Seconds(float game)
    {
        var end = Clock.Game + game;
        return new Condition(() => Clock.Game >= end);
    }

    public static object RealSeconds(float real)
    {
        var end = Clock.Real + real;
        return new Condition(() => Clock.Real >= end);
    }

    public static object Until(Func<bool> test) => new Condition(test);

    internal sealed class Condition(Func<bool> test)
    {
        public bool IsMet => test();
    }
}
