namespace Ostrel;

/// <summary>What a routine may yield to go on later.</summary>
public static class Wait
{
    public static object EndOfFrame => throw new NotImplementedException();
    public static object Seconds(float game) => throw new NotImplementedException();
    public static object RealSeconds(float real) => throw new NotImplementedException();
    public static object Until(Func<bool> test) => throw new NotImplementedException();
}
