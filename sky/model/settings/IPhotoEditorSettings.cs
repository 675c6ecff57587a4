namespace Ostrel.NoctovaPro.Settings;

/// <summary>The gallery of photos.</summary>
public interface IPhotoEditorSettings
{
    /// <summary>Photo gallery openings.</summary>
    IntState PhotoGalleryOpeningCount { get; }

    /// <summary>Openings of an empty gallery.</summary>
    IntState EmptyPhotoGalleryOpeningCount { get; }

    /// <summary>Gallery openings since the last start-of-run report.</summary>
    IntState PhotoGalleryOpeningCountInCurrentSession { get; }
    PhotoActivitySettings PhotoActivitySettings(PhotoType type);
}
