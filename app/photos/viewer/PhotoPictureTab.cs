/*
 * Drives the full-window photo viewer: a strip to turn photos, a top and a bottom bar, and an info
 * line that slides out from under the top bar. Init must come first with the list of ids, since it
 * resets the tab, fills ImagesManager and sets the strip to its place. Clicks and keys only start
 * animations; OnLayout then advances them and derives the positions of bars and info line from
 * their values. While one of them or the shared Transition runs, ProcessingAnimation locks the
 * strip and refuses new toggles. When the strip turns, OnPictureChanged loads the like state and
 * info of the new photo.
 */
using System.Numerics;
using Ostrel.Interface.Gallery;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;

namespace Ostrel.NoctovaPro;

/// <summary>One photo after the other, as large as the window, between two bars that a click hides.</summary>
public sealed partial class PhotoPictureTab : Control
{
    private const float BarSeconds = 0.3f;
    private const float InfoSeconds = 0.2f;
    private const float DeletionSeconds = 0.2f;

    // 0 in place, 1 away.
    private readonly AnimatedFloat _bars = new();

    // 0 behind the title, 1 below it.
    private readonly AnimatedFloat _info = new();
    /// <summary>
    /// 0 full size, 1 shrunk to nothing; OnLayout turns it into the scale of the current picture.
    /// </summary>
    private readonly AnimatedFloat _deletion = new();
    private NavigationManager? _navigationManager;
    /// <summary>
    /// Where the info line is heading, not where it is: it is already false while the line still
    /// slides back.
    /// </summary>
    private bool _isInfoOpen;

    public event Action<string>? ShareClicked;
    public event Action<int>? EditOpened;

    // Set by the template.
    public PhotoViewTransitionAnimationController Transition { get; set; } = null!;
    public PhotoViewImagesManager ImagesManager { get; set; } = null!;
    public FullscreenPicture Strip { get; set; } = null!;
    public Control TopBar { get; set; } = null!;
    public Control TitleRow { get; set; } = null!;
    public Control BottomBar { get; set; } = null!;
    public PhotoPictureTabButtons Buttons { get; set; } = null!;
    public PhotoInfoControl Info { get; set; } = null!;
    public Button InfoButton { get; set; } = null!;
    public SpriteText Title { get; set; } = null!;

    /// <summary>Stands in place of a photo that isn't there.</summary>
    public Control Message { get; set; } = null!;
    public SpriteText MessageText { get; set; } = null!;

    public bool ProcessingAnimation => Transition.Processing || _bars.Processing || _info.Processing || _deletion.Processing;

    /// <summary>The user has hidden the bars, and with them the tabs that lead back.</summary>
    public bool AreBarsHidden { get; private set; }

    /// <summary>
    /// Null counts as no photo: ToggleInfo then does nothing, and IsUnreadable gives false.
    /// </summary>
    private string? CurrentId => ImagesManager.GetId(Strip.CenterIndex);

    /// <param name="ids">Belongs to the panel; what is deleted or copied here changes it.</param>
    public void Init(List<string> ids, int index)
    {
        Clear();
        _ids = ids;
        ImagesManager.Init(ids);
        // An empty list has the upper bound 0 instead of -1, with which Math.Clamp would throw.
        Strip.Init(Math.Clamp(index, 0, Math.Max(0, ids.Count - 1)));
        Strip.AppearanceProgress = 1;
        ShowMessage();
    }

    public void Clear()
    {
        (AreBarsHidden, _isInfoOpen) = (false, false);
        LeaveCopy(null);
        foreach (var animation in (AnimatedFloat[])[_bars, _info, _deletion])
        {
            // The handler goes before the value is put back to 0, so that an interrupted animation
            // can't still run what was planned for its end.
            animation.OnFinish = null;
            animation.StartAnimation(0, 0, Curve.Linear, 0);
        }

        // A deletion that was cut short would leave the picture shrunk.
        Strip.CurrentPicture.SceneObject.LocalScale = Vector3.One;
        ImagesManager.Reset();
    }

    /// <summary>Closes what is open over the photo.</summary>
    public bool TryBack()
    {
        if (!_isInfoOpen)
            return false;
        // During an animation ToggleInfo does nothing, but the step back still counts as used.
        ToggleInfo();
        return true;
    }

    /// <summary>They turn the photos, also where the keyboard is on a button, and lead to no other one.</summary>
    public override bool OnKey(Key key) => key is Key.Left or Key.Right && SceneObject.FindAny<InterfaceScript>()?.KeyboardControl != null;

    public override void OnLayout()
    {
        base.OnLayout();
        // Read before the animations advance, so the strip stays locked through the layout in
        // which the last one ends.
        Strip.IsLocked = ProcessingAnimation;
        Advance(_bars);
        Advance(_info);
        Advance(_deletion);
        if (_deletion.Processing)
            Strip.CurrentPicture.SceneObject.LocalScale = new(1 - _deletion.Current, 1 - _deletion.Current, 1);
        // The transition to the editor moves the bars too, and has precedence over their own
        // animation while it runs.
        var away = Transition.Processing ? Transition.Current : _bars.Current;
        // The line keeps its height until it has slid back, and only then counts as 0 and is
        // switched off.
        var open = _isInfoOpen || _info.Processing ? Info.DesignSize.Y : 0;
        // With a top bar of 100 and an open info line of 64, the bar moves up by 164 when away is
        // 1. The line then reaches from -64 to 0, just outside the window. At rest it begins at
        // 100 when _info is 1, and at 36, behind the bar, when it is 0.
        TopBar.BorderMax = new(0, -away * (TopBar.DesignSize.Y + open));
        BottomBar.BorderMin = new(0, -away * BottomBar.DesignSize.Y);
        Info.SetActive(open > 0);
        KeepToControls(TitleRow);
        KeepToControls(Info.Row);
        Info.BorderMax = new(0, TopBar.BorderMax.Y + TopBar.DesignSize.Y - (open * (1 - _info.Current)));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _navigationManager = ServiceInitializer.Instance<NavigationManager>();
        Title.Text = Localization.Localize("PHOTO_VIEW_PICTURE_TAB_TITLE");
        Strip.PictureClick += _ => ToggleBars();
        Strip.PictureChanged += OnPictureChanged;
        ImagesManager.ImageFailed += _ => ShowMessage();
        InfoButton.OnButtonClick = _ => ToggleInfo();
        Info.OpenInSky = OpenInSky;
        ConnectButtons();
    }

    protected override void OnUpdate()
    {
        // Return also presses the control to which the keyboard has led.
        var (deletes, edits) = (Input.Down(Key.Delete), Input.Down(Key.Return) && SceneObject.FindAny<InterfaceScript>()?.KeyboardControl == null);
        if ((!deletes && !edits) || !Strip.IsInFront())
            return;
        if (deletes)
            Delete();
        else
            Edit();
    }

    /// <summary>Titles stand in the half of the controls, which is all that is seen of a minimized screen.</summary>
    private void KeepToControls(Control row)
    {
        // In a landscape window 800 wide with the controls on the left, the row reaches from 0 to
        // 400; in portrait both borders are 0 and it takes the whole width.
        var half = Device.IsPortrait ? 0 : Size(inPoints: true).X / 2;
        var isLeft = AnimationScenarioHelper.IsInterfaceLeft;
        (row.BorderMin, row.BorderMax) = (row.BorderMin with { X = isLeft ? 0 : half }, row.BorderMax with { X = isLeft ? half : 0 });
    }

    private static void Advance(AnimatedFloat animation)
    {
        if (animation.Processing)
            animation.Update(Clock.Delta);
    }

    private void ToggleBars()
    {
        // The animation starts from a fixed 0 or 1, so a toggle halfway would make the bars jump.
        if (ProcessingAnimation)
            return;
        AreBarsHidden = !AreBarsHidden;
        _navigationManager?.ShowHideNavigationControl(!AreBarsHidden, BarSeconds / 2);
        _bars.StartAnimation(AreBarsHidden ? 1 : 0, AreBarsHidden ? 0 : 1, Curve.NonLinear, BarSeconds);
    }

    private void ToggleInfo()
    {
        if (ProcessingAnimation || CurrentId == null)
            return;
        _isInfoOpen = !_isInfoOpen;
        _info.StartAnimation(_isInfoOpen ? 1 : 0, _isInfoOpen ? 0 : 1, Curve.NonLinear, InfoSeconds);
    }

    private void OnPictureChanged(int index)
    {
        // Comes before the early return, so that the message is also right where there is no
        // photo.
        ShowMessage();
        LeaveCopy(ImagesManager.GetId(index));
        if (ImagesManager.GetId(index) is not { } id || ServiceInitializer.Instance<IDataProvider>() is not { } store)
            return;
        Buttons.LikeOn = store.LoadMetadata<OtherMetadata>(id).IsFavorite;
        Info.Init(store.LoadMetadata<GeneralMetadata>(id));
    }

    private void ShowMessage()
    {
        var isEmpty = ImagesManager.ImageCount == 0;
        var isUnreadable = ImagesManager.IsUnreadable(CurrentId);
        Message.SetActive(isEmpty || isUnreadable);
        MessageText.Text = Localization.Localize(isEmpty ? "PHOTO_VIEW_NO_PICTURES_MESSAGE" : "PHOTO_VIEW_UNREADABLE_MESSAGE");
        // An unreadable photo keeps its info button and bottom bar; only an empty list hides them.
        InfoButton.SetActive(!isEmpty);
        BottomBar.SetActive(!isEmpty);
    }
}
