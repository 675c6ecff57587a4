using Ostrel.NoctovaPro.PhotoEditor.Providers;

namespace Ostrel.NoctovaPro;

/// <summary>All photos that the user has taken, the newest at the end. It holds pictures only while it is seen.</summary>
public sealed class PhotoGalleryView : Panel, INavigationPanel
{
    private readonly List<string> _photosIds = [];
    private NavigationManager? _navigationManager;
    private bool _needLogOpening;

    // From the template.
    public SpriteText? Title { get; set; }
    public PhotoGalleryImagesManager ImagesManager { get; set; } = null!;
    public PhotoGalleryList GalleryList { get; set; } = null!;

    /// <summary>Says how to take a photo, as long as there is none.</summary>
    public Control? Hint { get; set; }
    public SpriteText? HintText { get; set; }

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready)
    {
        Fill();
        ready();
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        Title?.Text = Localization.Localize("PHOTO_GALLERY_VIEW_TITLE");
        HintText?.Text = Localization.Localize("PHOTO_GALLERY_NO_PICTURES_MESSAGE");
        GalleryList.PictureClick += OnPictureClick;
        Screen.Changed += GalleryList.ReloadPictures;
        if ((_navigationManager = ServiceInitializer.Instance<NavigationManager>()) is not { } navigation)
            return;
        navigation.OpenStarted += OnOpenStarted;
        navigation.OpenFinished += OnLeft;
        navigation.BackFinished += OnLeft;
    }

    protected override void OnDestroy()
    {
        Screen.Changed -= GalleryList.ReloadPictures;
        if (_navigationManager.IsAlive() && _navigationManager is { } navigation)
        {
            navigation.OpenStarted -= OnOpenStarted;
            navigation.OpenFinished -= OnLeft;
            navigation.BackFinished -= OnLeft;
        }

        base.OnDestroy();
    }

    private void OnPictureClick(int index) =>
        _navigationManager?.Open(new PhotoViewState(NavigationSource.Button, nameof(PhotoGalleryView), index));

    private void OnOpenStarted(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState) =>
        _needLogOpening |= newPanel == this;

    private void OnLeft(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        if (oldPanel == this)
            Show([]);
    }

    private void Fill()
    {
        Show(ServiceInitializer.Instance<IDataProvider>()?.GetPhotoIds() ?? []);
        GalleryList.ScrollToLastItem(animated: false);
        Hint?.SetActive(_photosIds.Count == 0);
        if (!_needLogOpening)
            return;
        _needLogOpening = false;
        ServiceInitializer.Instance<IPhotoEditorAggregator>()?.LogPhotoGalleryOpen(_photosIds.Count == 0);
    }

    private void Show(List<string> ids)
    {
        _photosIds.Clear();
        _photosIds.AddRange(ids);
        ImagesManager.Init(_photosIds);
        GalleryList.Init();
    }
}
