using System.Collections;
using Ostrel.Interface.Media;

namespace Ostrel.NoctovaPro;

// Hidden panels wait for the next state of their class, but without their large pictures.
public sealed partial class NavigationManager
{
    // Whoever soon goes back finds them where they were.
    private const float SecondsWithPictures = 20;

    private readonly List<MediaPicture> _pictures = [];

    private IEnumerator LetPicturesGo(INavigationPanel panel)
    {
        yield return Wait.RealSeconds(SecondsWithPictures);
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
