namespace Ostrel;

/// <summary>What the program is started with.</summary>
public sealed record EngineOptions
{
    public string Title { get; init; } = "Tavoro";
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 800;

    /// <summary>The first scene to load.</summary>
    public string? Scene { get; init; }

    /// <summary>Begins on workers what that scene will ask for. Called as soon as there is a window.</summary>
    public Action? Prepare { get; init; }

    /// <summary>Where the user's files live instead of the usual place.</summary>
    public string? ProfileFolder { get; init; }

    /// <summary>Also beside another program with the same profile, to which it would else hand over and end.</summary>
    public bool StartsAlways { get; init; }

    /// <summary>Shown instead when another program has the same profile and doesn't answer.</summary>
    public string? UnansweredScene { get; init; }

    /// <summary>What the user wants to see: <see cref="Platform.TakeLink"/> has it.</summary>
    public string? Link { get; init; }

    /// <summary>Writes median and worst of the frame times to the terminal every ten seconds.</summary>
    public bool Meter { get; init; }
}
