/*
 * Loads the planets' media into the shared manager, then starts the grid on it. A click in the
 * grid shows the strip at that index, and a click in the strip returns to the grid. Open keeps
 * exactly one of the two active.
 */
using Ostrel.Interface.Gallery;
using Ostrel.Service.Media;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Fills the scene "Gallery" with the pictures of the planets, and leads from the grid to single ones and back.</summary>
internal sealed class GalleryDemoView : Component
{
    /// <summary>
    /// Upper bound of the ids tried, from 0 to 39; ids without media are skipped.
    /// </summary>
    private const int Planets = 40;

    public ImagesManager_MediaItem Pictures { get; set; } = null!;
    public GalleryList_OptimalPicsCount Grid { get; set; } = null!;
    public FullscreenPicture Strip { get; set; } = null!;

    protected override void OnStart()
    {
        Pictures.Init(Shipped());
        Grid.Init();
        Grid.PictureClick += index =>
        {
            // The strip's object was built inactive, so it is switched on before Init gets the
            // index.
            Open(true);
            Strip.Init(index);
        };
        Strip.PictureClick += _ => Open(false);
    }

    /// <summary>
    /// Worked out every frame, so it follows resizing and rotation. At 1200 pixels and a scale of 2
    /// the grid is 600 wide in portrait and 300 otherwise.
    /// </summary>
    protected override void OnUpdate() => Grid.DesignSize = new(Screen.Width / Grid.PixelScale / (Device.IsPortrait ? 1 : 2), 0);

    // Rows are drawn after all else.
    private void Open(bool isPicture)
    {
        Strip.SetActive(isPicture);
        Grid.SetActive(!isPicture);
    }

    private static List<MediaItem<ImageContent>> Shipped()
    {
        var all = new List<MediaItem<ImageContent>>();
        for (var id = 0; id < Planets; id++)
            if (MediaDB.Instance.GetMedia((SkyObjectType.Planet, id), Localization.ActiveLanguage) is { } media)
                all.AddRange(media.Values.SelectMany(items => items));
        // An item listed more than once is kept only at its first place, so the grid does not
        // repeat it.
        return [.. all.DistinctBy(item => item.Id)];
    }
}
