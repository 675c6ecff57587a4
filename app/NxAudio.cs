using Ostrel.Service;

namespace Ostrel.NoctovaPro;

/// <summary>
/// The sounds of the program: every one of the interface is a click, but for the camera's; and one track of the music can be left out from afar.
/// </summary>
public sealed class NxAudio : Audio
{
    private const string Clicks = "Clicks";
    private const string Photo = "Photo";

    public override void PlayOneOfCategory(string category) => base.PlayOneOfCategory(category == Photo ? Photo : Clicks);

    protected override void OnCreate()
    {
        base.OnCreate();
        SkipSound = SkipBackgroundSound;
    }

    private static bool SkipBackgroundSound(string soundName) =>
        soundName == "Background/Track03" && ServiceInitializer.Instance<RemoteConfig>()?.GetValue<bool>("skip_track03") == true;
}
