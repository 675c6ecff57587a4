namespace Ostrel;

/// <summary>Music track after track, and short sounds picked from a category.</summary>
public interface IAudio
{
    /// <summary>Whether interface sounds are wanted; without it they are.</summary>
    Func<bool>? IsSoundsOn { get; set; }
    Func<bool>? IsMusicOn { get; set; }

    /// <summary>The volume of interface sounds in place of the usual one.</summary>
    Func<float>? CustomVolume { get; set; }

    /// <summary>A catalogue from outside, as text.</summary>
    Func<string?>? GetExternalCatalog { get; set; }

    /// <summary>The clips of a catalogue from outside, by file name.</summary>
    Func<string, SoundClip?>? GetExternalAssetBundle { get; set; }

    /// <summary>True for a sound to pass over.</summary>
    Func<string, bool>? SkipSound { get; set; }

    /// <summary>Of the music.</summary>
    float Volume { get; set; }
    float InterfaceVolume { get; set; }

    /// <summary>The category of the music.</summary>
    string BackgroundMusicName { get; set; }

    /// <summary>Reads the catalogue anew.</summary>
    void SetExternalAudio();
    void PlayOneOfCategory(string category);
    void PlayOneMusicOfCategory(string category);
    void PlayClick();
    void StopMusic();
    void StopSound();
}
