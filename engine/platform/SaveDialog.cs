namespace Ostrel;

/// <summary>The desktop's own dialog for the place and name of a new picture.</summary>
public static class SaveDialog
{
    static SaveDialog() => Engine.OnReset(() => Opener = OpenOutside);

    /// <summary>Tests set their own.</summary>
    public static Func<string, Task<SaveAnswer>> Opener { get; set; } = OpenOutside;

    /// <param name="suggestion">The full path that it begins with.</param>
    /// <returns>A task that some desktops never complete.</returns>
    public static Task<SaveAnswer> Ask(string suggestion) => Opener(suggestion);

    private static Task<SaveAnswer> OpenOutside(string suggestion) =>
        Engine.Window is { IsOffScreen: false } window ? window.AskWhereToSave(suggestion) : Task.FromResult(default(SaveAnswer));
}
