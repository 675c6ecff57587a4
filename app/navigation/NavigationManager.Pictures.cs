using System.Collections;
using Ostrel.Interface.Media;

namespace Ostrel.NoctovaPro;

// Hidden panels wait for the next state of their class, but without their large pictures.
public sealed partial class NavigationManager
{
    // Whoever soon goes back finds them where they were.
    private const float SecondsWithPictures = 20;

    private readonly List<MediaPicture> _pictures = [];
    private readonly Dictionary<INavigationPanel, Routine> _pictureTimers = [];

    private void StartPictureTimer(INavigationPanel panel)
    {
        // That of an earlier closing would take the pictures of what the panel has shown since.
        Stop(_pictureTimers.GetValueOrDefault(panel));
        _pictureTimers[panel] = Run(LetPicturesGo(panel));
    }

    private IEnumerator LetPicturesGo(INavigationPanel panel)
    {
        yield return Wait.RealSeconds(SecondsWithPictures);
        _pictureTimers.Remove(panel);
        if (!_panelPool.Contains(panel))
            yield break;
        ForPicturesOf(panel, static picture => picture.LetGo());
    }

    private void BringPicturesBack(INavigationPanel panel) => ForPicturesOf(panel, static picture => picture.BringBack());

    private void ForPicturesOf(INavigationPanel panel, Action<MediaPicture> act)
    {
        if (!panel.RootControl.IsAlive())
            return;
        panel.RootControl.SceneObject.All(_pictures);
        _pictures.ForEach(act);

        // Each would hold its panel after that has ended.
        _pictures.Clear();
    }
}
