namespace Ostrel.NoctovaPro;

/// <summary>Opens the gallery of photos.</summary>
public sealed class PhotoGalleryViewState(NavigationSource source) : BasePanelState<PhotoGalleryView>(source)
{
    protected override string Icon => "photo";
}
