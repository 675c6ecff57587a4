/*
 * Covers nothing: both completions run at once, inside the call itself.
 */
namespace Ostrel.NoctovaPro;
internal sealed class LoadingScreen : Component, ILoadingControl
{
    public void Show(Action completion) => completion();
    public void Hide(Action completion) => completion();
    public void UpdateProgress(float progress) { }
}
