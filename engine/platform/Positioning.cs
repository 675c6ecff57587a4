using System.Globalization;

namespace Ostrel;

/// <summary>
/// Where the machine is.
/// Desktops don't know; a file "position.txt" in the profile ("50.087 14.421 235") speaks for them in tests and demonstrations.
/// </summary>
public sealed class Positioning
{
    private bool _isAsked;

    internal Positioning() { }

    /// <summary>The answer to a <see cref="Request"/>, in a later frame; null: it can't be determined.</summary>
    public event Action<PositionFix?>? Answered;

    /// <summary>The last place that was found.</summary>
    public PositionFix? Last { get; private set; }

    public void Request() => _isAsked = true;

    internal void Update()
    {
        if (!_isAsked)
            return;
        _isAsked = false;
        var fix = Read(Path.Combine(Folders.Persistent, "position.txt"));
        Last = fix ?? Last;
        Answered?.Invoke(fix);
    }

    internal void Clear() => (_isAsked, Last, Answered) = (false, null, null);

    private static PositionFix? Read(string path)
    {
        if (!File.Exists(path))
            return null;
        var numbers = File.ReadAllText(path).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
            .Select(text => double.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : double.NaN).ToArray();
        if (numbers is [>= -90 and <= 90, >= -180 and <= 180, ..] && (numbers.Length == 2 || double.IsFinite(numbers[2])))
            return new PositionFix(numbers[0], numbers[1], numbers.Length > 2 ? numbers[2] : 0);
        Log.Tell($"{path} holds no latitude, longitude and altitude");
        return null;
    }
}
