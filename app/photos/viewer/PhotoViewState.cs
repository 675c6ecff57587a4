namespace Ostrel.NoctovaPro;

/// <summary>Opens one of the stored photos.</summary>
public sealed class PhotoViewState : BasePanelState<PhotoView>
{
    /// <param name="parentPanelName">The screen that it is opened from, for the statistics.</param>
    /// <param name="index">Its place among the stored photos.</param>
    public PhotoViewState(NavigationSource source, string parentPanelName, int index) : base(source) =>
        (ParentPanelName, Index) = (parentPanelName, index);

    /// <summary>Opens one that was just taken.</summary>
    /// <param name="parentPanelName">The screen that it is opened from, for the statistics.</param>
    public PhotoViewState(NavigationSource source, string parentPanelName, string id) : base(source) =>
        (ParentPanelName, Id, NewPhotoId, Index) = (parentPanelName, id, id, -1);

    /// <summary>Null unless the photo was just taken.</summary>
    public string? NewPhotoId { get; }

    /// <summary>Follows the photo that is shown, as the next one does.</summary>
    public string? Id { get; set; }
    public int Index { get; set; }
    public string ParentPanelName { get; }

    protected override string Icon => "photo";
}
