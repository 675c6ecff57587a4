using System.Collections;
using Ostrel.Interface.Media;

namespace Ostrel.NoctovaPro;

// Hidden panels wait for the next state of their class, but without their large pictures.
public sealed partial class NavigationManager
{
    // Who soon goes back finds them where they were.
    private const float SecondsWithPictures = 20;

    private readonly List<MediaPicture> _pictures = [];

    private IEnumerator LetPicturesGo(INavigationPanel panel)
    {
        yield return Wait.RealSeconds(SecondsWithPictures);
        if (!_panelPool.Contains(panel))
            yield break;
        foreach (var picture in PicturesOf(panel))
            picture.LetGo();
    }

    private void BringPicturesBack(INavigationPanel panel)
    {
        foreach (var picture in PicturesOf(panel))
            picture.BringBack();
    }

    private List<MediaPicture> PicturesOf(INavigationPanel panel)
    {
        _pictures.Clear();
        if (panel.RootControl.IsAlive())
            panel.RootControl.SceneObject.All(_pictures);
        return _pictures;
    }
}
