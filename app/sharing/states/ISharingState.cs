using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What all states of cards have in common, whatever the card.</summary>
public interface ISharingState : IPanelState
{
    /// <summary>None when the screen's tab has no card.</summary>
    SharingTypes SharingType { get; }

    /// <summary>The card's title, which the card fills in.</summary>
    string? SharingTitle { get; set; }

    /// <summary>Frees the pictures that it brings along. Comes when its card is gone, or none was made.</summary>
    void Free();
}
