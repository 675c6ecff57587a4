using Ostrel.Service.Links;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What a card is about: a picture, the rows of its kind, texts, an extra picture, a link, tips.</summary>
public abstract class BannerTab : InfoCardTab
{
    private string? _wikiLink;

    // Tips that keep the eyes from harm stand right below the picture.
    private bool _isWarning;

    // From the template.
    public MediaPicturesController MediaPictures { get; set; } = null!;
    public TextBlocksController DescriptionBlocksController { get; set; } = null!;
    public TextBlocksController HintBlocksController { get; set; } = null!;
    public Control WikiButtonContainer { get; set; } = null!;
    public Button WikiButton { get; set; } = null!;

    public ObjectSelectedHandler? ObjectSelected { get; set; }
    public ViewAllConnectedObjectsEventHandler? ViewAllConnectedObjectsClicked { get; set; }
    public HrefClickedEventHandler? HrefClicked { get; set; }

    /// <summary>How many rows of its own the tab has between the picture and the texts.</summary>
    protected abstract int RowCount { get; }

    private int DescriptionBegin => 1 + RowCount;
    private int ExtraPicture => DescriptionBegin + DescriptionBlocksController.BlocksCount;
    private int HintsBegin => ExtraPicture + (string.IsNullOrEmpty(_wikiLink) ? 1 : 2);

    public override int ItemCount(int section) => HintsBegin + HintBlocksController.BlocksCount;

    public override Control? CreateItem(int section, int index)
    {
        index = Place(index);
        if (index == 0)
            return MediaPictures.Banner is { ShowPicture: true } banner ? banner : null;
        if (index < DescriptionBegin)
            return Row(index - 1);
        if (index < ExtraPicture)
            return DescriptionBlocksController.GetBlock(index - DescriptionBegin);
        if (index == ExtraPicture)
            return MediaPictures.ExtraPicture is { ShowPicture: true } extra ? extra : null;
        return index < HintsBegin ? WikiButtonContainer : HintBlocksController.GetBlock(index - HintsBegin);
    }

    public override float GetItemSpace(int section, int index)
    {
        var (width, height) = (Size(true).X, Size(true).Y);
        index = Place(index);
        if (index == 0)
        {
            if (MediaPictures.Banner is not { ShowPicture: true } banner)
                return 0;
            banner.SetHeight(width);
            return banner.DesignSize.Y;
        }

        if (index < DescriptionBegin)
            return RowHeight(index - 1, width);
        if (index < ExtraPicture)
            return DescriptionBlocksController.GetHeight(index - DescriptionBegin, width, height);
        if (index == ExtraPicture)
        {
            if (MediaPictures.ExtraPicture is not { ShowPicture: true } extra)
                return 0;
            extra.SetHeight(width);
            return extra.GetHeight(width);
        }

        return index < HintsBegin ? WikiButtonContainer.DesignSize.Y : HintBlocksController.GetHeight(index - HintsBegin, width, height);
    }

    protected abstract Control? Row(int index);
    protected abstract float RowHeight(int index, float width);

    protected override void OnCreate()
    {
        base.OnCreate();
        MediaPictures.ResetContent = () => NeedsReset = true;
        DescriptionBlocksController.HrefClicked = HintBlocksController.HrefClicked = href => HrefClicked?.Invoke(href);
        WikiButton.OnButtonClick = _ =>
        {
            if (_wikiLink is { Length: > 0 } link)
                OpenURLManager.OpenURL(link);
        };
    }

    /// <summary>Pictures and rows are the tab's own affair.</summary>
    /// <param name="provider">Tells them.</param>
    /// <param name="isOfSun">Nobody may look before having read the tips.</param>
    protected void ShowTexts(IInfoViewProvider provider, bool isOfSun)
    {
        _isWarning = isOfSun;
        WikiButtonContainer.SceneObject.Active = false;
        DescriptionBlocksController.Init(provider.Description, null);
        HintBlocksController.Init(provider.Hints, isOfSun ? null : Localization.Localize("OBSERVATION_TIPS"));
        _wikiLink = provider.WikiLink;
        WikiButton.SetTitle(Localization.Localize("INFO_CARD_WIKI_BUTTON_TEXT"));
        NeedsReset = true;
    }

    private int Place(int index) => !_isWarning || index == 0 ? index
        : index <= HintBlocksController.BlocksCount ? HintsBegin + index - 1 : index - HintBlocksController.BlocksCount;

    protected void SelectObject(SkyObject[]? objects, int index)
    {
        if (objects != null && index < objects.Length)
            ObjectSelected?.Invoke(objects[index]);
    }
}
