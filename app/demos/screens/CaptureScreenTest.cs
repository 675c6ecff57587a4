namespace Ostrel;

/// <summary>Saves a picture of the window in every frame in which C is held.</summary>
internal sealed class CaptureScreenTest : Component
{
    protected override void OnUpdate()
    {
        if (InputWrapper.GetKey(Key.C))
            Run(Sharing.Instance.CaptureScreenshot(null, null, null, 0, 0));
    }
}
