namespace Ostrel;

/// <summary>Has something of its own open that Escape closes before anything else goes.</summary>
/// <remarks>Asked are the panel on top and, while the sky is bare, every registered service.</remarks>
public interface IInnerBack
{
    /// <summary>Closes the innermost thing. False when nothing is open.</summary>
    bool TryInnerBack();
}
