namespace Ostrel;

/// <summary>The loading screen, as the start sees it.</summary>
public interface ILoadingControl
{
    /// <summary>Begins to show; <paramref name="completion"/> comes once all of it is seen.</summary>
    void Show(Action completion);

    /// <summary>Begins to hide; <paramref name="completion"/> comes once it is gone.</summary>
    void Hide(Action completion);

    /// <summary>From 0 to 1, over all scenes.</summary>
    void UpdateProgress(float progress);
}
