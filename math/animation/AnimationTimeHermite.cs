namespace Ostrel;

/// <summary>A value that goes from one moment to another, with when it sets out, how long it takes, and where and how fast it is to arrive.</summary>
public struct AnimationTimeHermite(float delay, float tm, float endTm, float endDTm)
{
    public float Start { get; set; }
    public float End { get; set; }
    public float New { get; set; }
    public float StartDT { get; set; }
    public float Delay { get; set; } = delay;
    public float Tm { get; set; } = tm;
    public float EndTm { get; set; } = endTm;
    public float EndDTm { get; set; } = endDTm;

    /// <summary>There is a way to go.</summary>
    public readonly bool IsActive => Start != End;

    /// <summary>It has got another aim.</summary>
    public readonly bool IsUpdated => New != 0;

    public void Reset() => (Start, End) = (0, 0);
}
