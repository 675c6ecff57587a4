namespace Ostrel.NoctovaPro.Settings;

/// <summary>Pictures for others.</summary>
public interface ISharingSettings
{
    /// <summary>The user was asked about saving shared images to the gallery.</summary>
    BoolState AskedSaveToGallery { get; }

    /// <summary>Shared images are saved to the gallery.</summary>
    BoolState AgreeSaveToGallery { get; }
}
