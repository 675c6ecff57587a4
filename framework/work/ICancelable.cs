namespace Ostrel;

/// <summary>Work that can be called off until it has begun.</summary>
public interface ICancelable
{
    bool IsCanceled { get; }
    void Cancel();
}
