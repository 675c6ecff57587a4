/*
 * Holds the picture tab and the editor of one panel and leads from one to the other. SetState
 * reads the stored ids, finds the photo to show and hands both to the picture tab. Edit loads the
 * photo, creates the editor if there is none yet and starts the transition; Back and Saved lead
 * back through SelectPicture. When the panel is left or disabled, Clear stores open changes and
 * resets both tabs, and OnLeft gives back the navigation tabs that were hidden here.
 */
using Ostrel.NoctovaPro.PhotoEditor;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The stored photos one by one, and the editor for the one that is shown.</summary>
public sealed class PhotoView : Panel, INavigationPanel, IInnerBack
{
    private const float TransitionSeconds = 0.3f;

    /// <summary>
    /// PictureTab works on this same list and changes it when photos are deleted or copied, so it
    /// is refilled and never replaced.
    /// </summary>
    private readonly List<string> _photosIds = [];
    private SharingManager? _sharingManager;
    private NavigationManager? _navigationManager;
    /// <summary>
    /// Null until the first Show. It is kept up to date as photos are turned, and Edit compares it
    /// after loading to see whether the panel has moved on.
    /// </summary>
    private PhotoViewState? _state;
    private bool _isEditing;
    /// <summary>
    /// True while Edit waits for its photo; it counts as an animation, so that a second Edit is
    /// refused.
    /// </summary>
    private bool _isOpening;

    // Other screens need the tabs that this one has hidden.
    private bool _owesTabs;

    // Set by the template.
    public PhotoViewTransitionAnimationController Transition { get; set; } = null!;
    public PhotoPictureTab PictureTab { get; set; } = null!;

    /// <summary>Made when the first photo is edited.</summary>
    public PhotoEditorTab? EditorTab { get; private set; }

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    private static IDataProvider? Store => ServiceInitializer.Instance<IDataProvider>();
    private static IPhotoEditorAggregator? Statistics => ServiceInitializer.Instance<IPhotoEditorAggregator>();
    /// <summary>
    /// The transition is included through PictureTab, which shares it.
    /// </summary>
    private bool ProcessingAnimation => _isOpening || PictureTab.ProcessingAnimation || EditorTab?.ProcessingAnimation == true;

    public void SetState(IPanelState state, Action ready)
    {
        if (state is PhotoViewState view)
            Show(view);
        // Also called for a state of another type, which changes nothing here.
        ready();
    }

    /// <summary>False while the last change in the editor is being drawn: the sky is the photo's then, and whoever leads away from here waits.</summary>
    public bool Finish() => !_isEditing || EditorTab?.Finish() != false;

    /// <summary>Stores what was changed in the editor, if one is open.</summary>
    public void KeepChanges()
    {
        if (_isEditing)
            EditorTab?.Keep();
    }

    public bool TryInnerBack()
    {
        if (!_isEditing)
            return PictureTab.TryBack();
        // The editor is asked first; only if it had nothing to close is the edit cancelled. During
        // an animation neither happens, but the step back still counts as used.
        if (!ProcessingAnimation && EditorTab?.TryBack() == false)
            EditorTab.Cancel();
        return true;
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        _sharingManager = new SharingManager();
        PictureTab.ShareClicked += Share;
        PictureTab.EditOpened += Edit;
        PictureTab.Strip.PictureChanged += index =>
        {
            // Whoever comes back to this screen comes back to this photo.
            if (_state != null && index < _photosIds.Count)
                (_state.Index, _state.Id) = (index, _photosIds[index]);
        };
        if ((_navigationManager = ServiceInitializer.Instance<NavigationManager>()) is not { } navigation)
            return;
        navigation.OpenFinished += OnOpened;
        navigation.BackFinished += OnLeft;
    }

    protected override void OnDestroy()
    {
        _sharingManager?.Dispose();
        // The navigation manager may have been destroyed before this panel.
        if (_navigationManager.IsAlive() && _navigationManager is { } navigation)
        {
            navigation.OpenFinished -= OnOpened;
            navigation.BackFinished -= OnLeft;
        }

        base.OnDestroy();
    }

    /// <summary>A link leads away from here without a word, and the pictures are as large as the window.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        if (PictureTab.IsAlive())
            Clear();
    }

    private void Show(PhotoViewState state)
    {
        _state = state;
        _photosIds.Clear();
        _photosIds.AddRange(Store?.GetPhotoIds() ?? []);
        // The id outweighs the index, which may be out of date after photos have come or gone, and
        // is -1 for one just taken.
        if (!string.IsNullOrEmpty(state.Id))
            state.Index = Nearest(state.Id);
        // Nearest gives the count itself for an id after the last one, which becomes the last
        // photo here. An empty list gives index 0 and a null id.
        state.Index = Math.Clamp(state.Index, 0, Math.Max(0, _photosIds.Count - 1));
        state.Id = _photosIds.Count > 0 ? _photosIds[state.Index] : null;
        _isEditing = false;
        EditorTab?.SetActive(false);
        Transition.Init();
        PictureTab.SetActive(true);
        PictureTab.Init(_photosIds, state.Index);
    }

    /// <summary>Ids begin with their time: where one is gone, its neighbour stands.</summary>
    private int Nearest(string id)
    {
        // Needs the ids in ordinal order. If nothing matches, the result is the complement of the
        // place where the id would stand: among a, c, e a search for d gives -3, and ~(-3) is 2,
        // the place of e.
        var index = _photosIds.BinarySearch(id, StringComparer.Ordinal);
        return index >= 0 ? index : ~index;
    }

    private void Share(string id)
    {
        if (_isOpening || Store is not { } store)
            return;
        var type = TypeOf(id);
        Sharing.Instance.SharingActivityFinished += Report;
        var photo = store.LoadMetadata<GeneralMetadata>(id);
        var zone = LocationProvider.LocationTimeZone(MetadataConstructor.CreateUserLocation(photo));
        _sharingManager!.ShareImage(_state, store.PhotoPath(id), new SkyParams(photo.Jd, MetadataConstructor.CreateLocation(photo), zone));

        void Report(SharingResult result, string activity)
        {
            // Report takes itself off at its first call, or later shares would be logged again
            // with this photo's type.
            Sharing.Instance.SharingActivityFinished -= Report;
            Statistics?.LogPhotoSharing(type, result == SharingResult.Success);
        }
    }

    private async void Edit(int index)
    {
        if (ProcessingAnimation || _state is not { } state)
            return;
        (state.Index, state.Id) = (index, _photosIds[index]);
        _isOpening = true;
        PhotoProvider? photo;
        try
        {
            photo = await PhotoProvider.Load(state.Id);
        }
        finally
        {
            // Also reset when loading throws, or the panel would count as animating from then on.
            _isOpening = false;
        }

        // During the wait the panel may have been destroyed, disabled or given another state. No
        // editor will take the photo then, so it is cleared here.
        if (!this.IsAlive() || _state != state || !IsRunning)
        {
            photo?.Clear();
            return;
        }

        if (photo == null)
        {
            PhotoNotices.Tell("PHOTO_VIEW_UNREADABLE_MESSAGE", PictureTab.BottomBar);
            return;
        }

        _isEditing = true;
        var editor = EditorTab ??= CreateEditor();
        Statistics?.LogPhotoEditorOpen(TypeOf(state.Id), state.ParentPanelName, state.NewPhotoId == state.Id);
        editor.Init(photo);
        editor.SetActive(true);
        // The picture tab stays active until the end, because its layout moves the bars out along
        // with the transition.
        Transition.StartAnimation(1, 0, TransitionSeconds, () => PictureTab.SetActive(false));
        _navigationManager?.ShowHideNavigationControl(false, TransitionSeconds / 2);
    }

    private PhotoEditorTab CreateEditor()
    {
        // Made once and then reused, so the two handlers are added a single time.
        var editor = TemplateParts.Create<PhotoEditorTab>("Templates/Photos/Editor", SceneObject, it => it.Transition = Transition)!;
        editor.Back += SelectPicture;
        editor.Saved += OnSaved;
        return editor;
    }

    private void SelectPicture()
    {
        _isEditing = false;
        PictureTab.SetActive(true);
        // Init also resets the hidden bars, so they are in place once the transition has reached
        // 0.
        PictureTab.Init(_photosIds, _state!.Index);
        // The editor is still seen on the way back, and is therefore switched off and cleared only
        // at the end.
        Transition.StartAnimation(0, 1, TransitionSeconds, () =>
        {
            EditorTab?.SetActive(false);
            EditorTab?.Clear();
        });
        _navigationManager?.ShowHideNavigationControl(true, TransitionSeconds / 2);
    }

    private void OnSaved(bool isNewTexture)
    {
        // The old texture must leave the cache before the photo is shown again, or the cells could
        // find it there.
        if (isNewTexture)
            PictureTab.ImagesManager.RemoveFromCache(_state!.Id!);
        SelectPicture();
    }

    private void OnOpened(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        // Opening another panel over this one counts as leaving it; OnLeft ignores the call if
        // this wasn't the old panel.
        OnLeft(sender, oldPanel, oldState, newPanel, newState);
        if (newPanel == this && _state is { Id: { } id } state)
            Statistics?.LogPhotoViewOpen(TypeOf(id), state.ParentPanelName);
    }

    private void OnLeft(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        if (oldPanel != this)
            return;
        Clear();
        _photosIds.Clear();
        if (!_owesTabs)
            return;
        _owesTabs = false;
        sender.ShowHideNavigationControl(true, TransitionSeconds / 2);
    }

    /// <summary>
    /// The order matters: KeepChanges and _owesTabs need _isEditing, and AreBarsHidden is reset by
    /// PictureTab.Clear. A second call in a row, from OnDisable and then OnLeft, finds both false,
    /// so the debt is added with |= and not overwritten.
    /// </summary>
    private void Clear()
    {
        KeepChanges();
        _owesTabs |= _isEditing || PictureTab.AreBarsHidden;
        _isEditing = false;
        PictureTab.Clear();
        EditorTab?.Clear();
    }

    /// <summary>
    /// Without a store the photo counts as Sky.
    /// </summary>
    private static PhotoType TypeOf(string id) => Store?.LoadMetadata<GeneralMetadata>(id).Type ?? PhotoType.Sky;
}
