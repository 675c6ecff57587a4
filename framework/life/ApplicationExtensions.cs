namespace Ostrel;

/// <summary>Leaving the program from within it, if nobody objects. The window's own close button asks nobody.</summary>
public static class ApplicationExtensions
{
    private static readonly HashSet<Func<bool>> _checks = [];

    static ApplicationExtensions() => Engine.OnReset(_checks.Clear);

    /// <summary>The check answers whether the program may end.</summary>
    public static void AddCanQuitCheck(Func<bool> check) => _checks.Add(check);
    public static void RemoveCanQuitCheck(Func<bool> check) => _checks.Remove(check);

    /// <inheritdoc cref="Engine.Quit"/>
    public static void Quit(string by = "the program itself")
    {
        if (!_checks.All(check => check()))
            return;
        _checks.Clear();
        Engine.Quit(by);
    }
}
