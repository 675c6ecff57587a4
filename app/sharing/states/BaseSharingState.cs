using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What a card for sharing shows. It travels like the state of a screen.</summary>
/// <typeparam name="T">The class of the card.</typeparam>
public abstract class BaseSharingState<T>(SkyParams param, SharingTypes sharingType) : ISharingState where T : BaseSharing
{
    public Template? IconTemplate => null;
    public Type PanelType { get; } = typeof(T);
    public NavigationSource Source => NavigationSource.None;

    /// <summary>Where and when.</summary>
    public SkyParams Params { get; set; } = param;
    public SharingTypes SharingType { get; } = sharingType;
    public string? SharingTitle { get; set; }

    public virtual void Free() { }
}
