namespace Ostrel;

/// <summary>An iterator that goes on from frame to frame, and ends silently when its component stops running.</summary>
public sealed class Routine
{
    public bool IsDone { get; internal set; }
}
