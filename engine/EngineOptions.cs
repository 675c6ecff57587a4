namespace Ostrel;

/// <summary>What the program is started with.</summary>
public sealed record EngineOptions
{
    public string Title { get; init; } = "Tavoro";
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 800;

    /// <summary>The first scene to load.</summary>
    public string? Scene { get; init; }

    /// <summary>Where the user's files live instead of the usual place.</summary>
    public string? ProfileFolder { get; init; }

    /// <summary>Writes median and worst of the frame times to the terminal every ten seconds.</summary>
    public bool Meter { get; init; }
}
