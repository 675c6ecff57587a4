using Ostrel.NoctovaPro.PhotoEditor.Providers;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <param name="isNewTexture">The picture has changed too.</param>
public delegate void OnSavedHandler(bool isNewTexture);

/// <summary>What the viewer asks of the editor, which its template "Templates/Photos/Editor" brings. Without one there is no button for it.</summary>
public abstract class PhotoEditorTab : Control
{
    /// <summary>The user goes back to the photos.</summary>
    public abstract event Action? Back;
    public abstract event OnSavedHandler? Saved;

    /// <summary>From 0, the photo as it is viewed, to 1, the photo in the editor.</summary>
    public PhotoViewTransitionAnimationController Transition { get; set; } = null!;

    /// <summary>It works or moves: nothing else may begin.</summary>
    public abstract bool ProcessingAnimation { get; }

    /// <param name="provider">Belongs to the editor until it is cleared.</param>
    public abstract void Init(PhotoProvider provider);

    /// <summary>Takes back one thing that is open in it; false when there is none.</summary>
    public abstract bool TryBack();
    public abstract void Clear();
}
