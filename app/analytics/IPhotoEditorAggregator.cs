using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>Counts what people do with their photos.</summary>
public interface IPhotoEditorAggregator
{
    void LogPhotoCaptured(PhotoType type);

    /// <param name="progress">Of the capture's animation, from 0 to 1.</param>
    void LogPhotoCaptureCanceled(PhotoType type, float progress, string reason);
    void LogPhotoGalleryOpen(bool isEmpty);

    /// <param name="from">Name of the panel before.</param>
    void LogPhotoViewOpen(PhotoType type, string from);

    /// <param name="isNew">A photo just taken.</param>
    void LogPhotoEditorOpen(PhotoType type, string from, bool isNew);
    void LogPhotoSharing(PhotoType type, bool success);
}
