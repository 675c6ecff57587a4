namespace Ostrel;

/// <summary>Why the program was started, as a later start tells the one that runs already.</summary>
/// <param name="Link">To be opened.</param>
/// <param name="Token">With it the window may come to the front.</param>
internal readonly record struct ProgramStart(string? Link, string? Token);
