namespace Ostrel.Initializer;

/// <summary>Keeps the shortcut with which the program was opened until somebody has dealt with it.</summary>
public sealed class ShortcutInitializer
{
    private string? _activeShortcut;

    public ShortcutInitializer() => ExternalActivity.Instance?.Subscribe(ExternalActivity.Type.Shortcut, OnShortcutActivated);

    public event Action<string>? ShortcutReceived;

    public string? ActiveShortcut
    {
        get => _activeShortcut;
        set
        {
            _activeShortcut = value;
            CheckShortcut();
        }
    }

    public void ResetShortcut() => _activeShortcut = null;

    /// <summary>Raises the event once more, for those who come late.</summary>
    public void CheckShortcut()
    {
        if (_activeShortcut is { } shortcut)
            ShortcutReceived?.Invoke(shortcut);
    }

    /// <summary>An opening from outside; shortcuts of other programs are none of ours.</summary>
    private void OnShortcutActivated(string text)
    {
        Log.Info("OnShortcutActivated: " + text);
        if (text.StartsWith(Versions.BundleId, StringComparison.Ordinal))
            ActiveShortcut = text;
    }
}
