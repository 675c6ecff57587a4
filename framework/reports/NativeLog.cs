namespace Ostrel;

/// <summary>The log for what calls us back from outside. Each kind of caller may have a colour of its own, for whoever shows the lines.</summary>
public static class NativeLog
{
    private static readonly Dictionary<string, Color> _registeredTagColors = [];

    static NativeLog() => Engine.OnReset(_registeredTagColors.Clear);

    public static IReadOnlyDictionary<string, Color> TagColors => _registeredTagColors;

    public static void Log(string str) => Ostrel.Log.Info(str);
    public static void LogError(string str) => Ostrel.Log.Error(str);

    /// <summary>The tag isn't part of the line.</summary>
    public static void Log(string tag, string str) => Ostrel.Log.Info(str);

    public static void RegisterTagColor(string tag, Color color) => _registeredTagColors[tag] = color;
}
