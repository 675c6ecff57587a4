namespace Ostrel;

/// <summary>Leaving the program from within it, if nobody objects. The window's own close button asks nobody.</summary>
public static class ApplicationExtensions
{
    private static readonly HashSet<Func<bool>> Checks = [];

    static ApplicationExtensions() => Engine.OnReset(Checks.Clear);

    /// <summary>The check answers whether the program may end.</summary>
    public static void AddCanQuitCheck(Func<bool> check) => Checks.Add(check);
    public static void RemoveCanQuitCheck(Func<bool> check) => Checks.Remove(check);

    /// <inheritdoc cref="Engine.Quit"/>
    public static void Quit(string by = "the program itself")
    {
        if (!Checks.All(check => check()))
            return;
        Checks.Clear();
        Engine.Quit(by);
    }
}
