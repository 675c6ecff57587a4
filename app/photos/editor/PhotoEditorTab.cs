using System.Collections;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <param name="isNewTexture">The picture has changed too.</param>
public delegate void OnSavedHandler(bool isNewTexture);

/// <summary>Changes the sky of a stored photo: what is drawn over it, and how. The photo itself changes only when the user is done.</summary>
public sealed partial class PhotoEditorTab : Control
{
    private PhotoProvider? _photo;
    private bool _isSaving;

    // Drawn for somebody who leaves, whether that has worked or not.
    private PhotoMetadata? _finished;

    // "Cancel" or "Done", clicked while the last change is still being drawn: it comes after that.
    private Action? _ending;

    /// <summary>The user goes back to the photos.</summary>
    public event Action? Back;
    public event OnSavedHandler? Saved;

    // Set by the template.
    public Control Ground { get; set; } = null!;
    public EditedPhotoSprite Picture { get; set; } = null!;
    public SkyMaskPainter Painter { get; set; } = null!;
    public AiMaskWaitControl AiMaskWait { get; set; } = null!;
    public CacheButtons Buttons { get; set; } = null!;
    public MetadataSettings Settings { get; set; } = null!;

    /// <summary>From 0, the photo as it is viewed, to 1, the photo in the editor.</summary>
    public PhotoViewTransitionAnimationController Transition { get; set; } = null!;

    /// <summary>It works or moves: nothing else may begin.</summary>
    public bool ProcessingAnimation => IsWorking || AiMaskWait.IsRequesting;

    // While the service is asked, another setting ends the waiting.
    private bool IsWorking => Transition.Processing || _isDrawing || _isSaving;

    /// <summary>The state of the photo that is shown, or is being drawn.</summary>
    public PhotoMetadata? Shown => _photo?.Current;

    private PhotoProvider? Free => ProcessingAnimation ? null : _photo;

    /// <param name="provider">Belongs to the editor until it is cleared.</param>
    public void Init(PhotoProvider provider)
    {
        Clear();
        _photo = provider;
        provider.OnUndo += ShowState;
        provider.OnRedo += ShowState;
        InitMask(provider);
        _opened = provider.Current;
        TakePictures(provider, _opened!, null, null);
        Picture.SetActive(true);
        Settings.Init(provider.Current!.Metadata, provider.ArImage != null);
        Buttons.ShowMode(Settings.CurrentMode);
    }

    /// <summary>Takes back what was changed in the group of settings that is open, and closes it; false when none is.</summary>
    public bool TryBack()
    {
        if (Settings.CurrentMode == SettingsMode.Categories)
            return false;
        Reset();
        return true;
    }

    /// <summary>The user wants to leave without "Done". What that would store isn't thrown away without a question.</summary>
    public void Cancel() => End(AskAndLeave);

    /// <summary>Something else is about to lead away: what was changed or painted last gets its picture first.</summary>
    /// <returns>Whether that is over. It is asked again in each frame until then.</returns>
    public bool Finish()
    {
        AiMaskWait.StopRequest();
        Painter.EndStroke();
        if (_photo == null)
            return true;
        if (Free is not { Current: { } state } photo)
            return false;
        if (!photo.IsSavable || state == _pictured || state == _finished)
            return true;
        _finished = state;
        Draw(state, isNew: false);
        return false;
    }

    /// <summary>Something else leads away from the photo. Only who has agreed to it gives up what was changed.</summary>
    public void Keep()
    {
        // What couldn't be drawn has no picture.
        if (!_isSaving && _photo is { IsSavable: true } photo && photo.Current == _pictured)
            Store(photo);
    }

    public void Clear()
    {
        StopDrawing();
        (_ending, _finished) = (null, null);
        Picture.SetActive(false);
        Settings.HideReason(immediately: true);
        EndMask();
        _drawn?.Dispose();
        _drawn = null;
        if (_photo is not { } photo)
            return;
        photo.OnUndo -= ShowState;
        photo.OnRedo -= ShowState;
        _photo = null;

        // What is being saved has its pictures until then. At the end of the program that is over, though nobody hears of it.
        if (!_isSaving || Engine.IsOver)
            photo.Clear();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (Buttons.IsSavable, Buttons.IsUndoable, Buttons.IsRedoable) =
            (() => _photo is { IsSavable: true }, () => _photo is { IsUndoable: true }, () => _photo is { IsRedoable: true });
        Buttons.BackClicked += Cancel;
        Buttons.SaveClicked += () => End(Save);
        Buttons.UndoClicked += () => Free?.Undo();
        Buttons.RedoClicked += () => Free?.Redo();
        Settings.IsBlocked = () => IsWorking;
        Settings.SettingsChanged += OnSettingsChanged;
        Settings.ModeChanged += OnModeChanged;
        Settings.Reset.OnButtonClick = _ => Reset();
        Settings.Apply.OnButtonClick = _ => Apply();
        Picture.ImageClicked += Select;
        Painter.Painted += OnPainted;
        Settings.SkyMaskAIButtonClicked += RequestAiMask;
    }

    protected override void OnUpdate()
    {
        Settings.IsChanged = _photo is { IsChangedAfterMarked: true };
        if (_ending is { } ending && Free != null)
        {
            _ending = null;
            ending();
        }

        FollowPainting();
        RemindToPaint();
        var isShortcut = Input.Held(Key.LeftControl) || Input.Held(Key.RightControl) || Input.Held(Key.LeftCommand) || Input.Held(Key.RightCommand);
        if (!isShortcut || !Input.Typed(Key.Z) || !Picture.IsInFront())
            return;
        if (Input.Held(Key.LeftShift) || Input.Held(Key.RightShift))
            Free?.Redo();
        else
            Free?.Undo();
    }

    private void OnSettingsChanged(FullMetadata metadata)
    {
        if (Free is { } photo)
            Draw(new(metadata, photo.Current!.SkyMask), isNew: true);
        else if (_photo?.Current is { } state)
            Settings.Refresh(state.Metadata);
    }

    private void OnModeChanged(SettingsMode mode)
    {
        Buttons.ShowMode(mode);
        if (mode == SettingsMode.Categories)
            _photo?.ResetMarkedIteration();
        else
            _photo?.MarkLastIteration();
    }

    private void Apply()
    {
        if (Free != null)
            Settings.ChangeMode(SettingsMode.Categories);
    }

    private void Reset()
    {
        if (Free?.ReturnToMarkedIteration() is not { } state)
            return;
        Settings.ChangeMode(SettingsMode.Categories);
        ShowState(state);
    }

    private void End(Action way)
    {
        if (_isDrawing)
            _ending = way;
        else if (Free != null)
            way();
    }

    private void AskAndLeave()
    {
        if (_photo is not { IsSavable: true } photo || ServiceInitializer.Instance<IPhotoEditorAlertController>() is not { } dialogs)
        {
            Back?.Invoke();
            return;
        }

        dialogs.DiscardChanges(isAgreed =>
        {
            if (isAgreed && Free == photo)
                Back?.Invoke();
        });
    }

    private void Save()
    {
        if (Free is not { IsSavable: true } photo)
            return;
        if (photo.Current == _pictured)
            Store(photo);
        else
            Work(DrawAndStore());

        // What was painted last is in no picture yet.
        IEnumerator DrawAndStore()
        {
            yield return Redraw(photo, photo.Current!, isNew: false);
            if (photo.Current == _pictured)
                Store(photo);
        }
    }

    private async void Store(PhotoProvider photo)
    {
        var (picture, mask, side) = (_drawn, photo.Current!.SkyMask == null ? null : _mask, PhotoGalleryList.ThumbnailPixels);
        _isSaving = true;
        try
        {
            await photo.Save(picture ?? photo.Image!, mask, null, side, side);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            PhotoNotices.TellFailure(e, this.IsAlive() && _photo == photo ? Settings : null);
            return;
        }
        finally
        {
            _isSaving = false;
            if (_photo != photo)
                photo.Clear();
        }

        if (_photo != photo)
            return;

        // They are the photo's own now.
        _drawn = null;
        if (mask != null)
        {
            StopPainting();
            _mask = null;
        }

        Saved?.Invoke(picture != null);
    }
}
