/*
 * Plays background music track after track and short interface sounds, each through a player of
 * its own. Reload fills the catalogue, PickAndPlay draws a file from a category, and PlayMusic or
 * PlayInterfaceSound loads and starts it. OnUpdate drives the music: it starts the next track
 * after a short silence, fades out when music is no longer allowed, and moves the running fade on.
 * OnPause holds all players and lets them return later with a fade in. The players exist only from
 * OnCreate on.
 */
using System.Collections;

namespace Ostrel;

/// <summary>The one sound service. Its catalogue names the sounds of each category; none is played twice running.</summary>
public class Audio : Component, IAudio
{
    // Interface sounds are as loud as this whatever the volume of the interface.
    private const float VOLUME_SCALE = 0.15f;
    private const float SilenceSeconds = 0.2f;
    private const float FadeSeconds = 1;
    private const float ResumeSeconds = 2;
    private const float FadedOut = 0.01f;
    private const string Folder = "Sounds/";

    private readonly Dictionary<string, int> _lastIndices = [];
    /// <summary>
    /// One fade serves both directions. Only a fade out has an OnFinish, and IsFadingOut tells them
    /// apart by that, so whoever starts a fade in must clear it.
    /// </summary>
    private readonly AnimatedFloat _volumeFade = new();

    private Dictionary<string, List<string>>? _soundsByCategory;
    private SoundPlayer _backgroundSource = null!;
    private SoundPlayer _interfaceSource = null!;
    private Routine? _resuming;
    /// <summary>
    /// Once a catalogue has come from outside this stays true, and clips are then asked of
    /// GetExternalAssetBundle instead of Resources.
    /// </summary>
    private bool _useExternalAudio;
    private bool _musicIsLoading;
    /// <summary>
    /// Seconds of silence counted so far while music is allowed.
    /// </summary>
    private float _playerStoppedTime;

    public Func<bool>? IsSoundsOn { get; set; }
    public Func<bool>? IsMusicOn { get; set; }
    public Func<float>? CustomVolume { get; set; }
    public Func<string?>? GetExternalCatalog { get; set; }
    public Func<string, SoundClip?>? GetExternalAssetBundle { get; set; }
    /// <summary>
    /// Asked with category and file name joined by a slash, such as "Buttons/tap".
    /// </summary>
    public Func<string, bool>? SkipSound { get; set; }
    public string BackgroundMusicName { get; set; } = "Background";

    /// <summary>Whether the next track starts by itself.</summary>
    public bool PlayMusicAutomatically { get; set; } = true;

    public float MaxVolume
    {
        get;
        set => field = Math.Clamp(value, 0, 1);
    } = 1;

    public float Volume
    {
        get => _backgroundSource.Volume;
        set => _backgroundSource.Volume = Math.Clamp(value, 0, MaxVolume);
    }

    public float InterfaceVolume
    {
        get => _interfaceSource.Volume;
        set => _interfaceSource.Volume = value;
    }

    /// <summary>Whether a track is on its way.</summary>
    public bool IsPlaying => _backgroundSource.IsPlaying;

    private bool MusicAllowed => IsMusicOn?.Invoke() ?? true;

    /// <summary>It may also come back: then it turns round where it is.</summary>
    private bool IsFadingOut => _volumeFade is { Processing: true, OnFinish: not null };

    public void SetExternalAudio() => Reload();
    public virtual void StopMusic() => _backgroundSource.Stop();
    public virtual void StopSound() => _interfaceSource.Stop();

    public virtual void PlayOneOfCategory(string category)
    {
        if (_interfaceSource != null)
            PickAndPlay(category, PlayInterfaceSound);
    }

    public virtual void PlayOneMusicOfCategory(string category)
    {
        if (_backgroundSource != null)
            PickAndPlay(category, PlayMusic);
    }

    public virtual void PlayClick() => PickAndPlay("Buttons", PlayInterfaceSound);

    /// <summary>
    /// Reload asks GetExternalCatalog here, so a delegate set later takes effect only through
    /// SetExternalAudio. The players come first because Volume reads and writes one of them.
    /// </summary>
    protected override void OnCreate()
    {
        _backgroundSource = SceneObject.Add<SoundPlayer>();
        _interfaceSource = SceneObject.Add<SoundPlayer>();
        Reload();
        if (MusicAllowed)
            Volume = MaxVolume;
    }

    protected override void OnUpdate()
    {
        var (allowed, playing) = (MusicAllowed, _backgroundSource.IsPlaying);
        if (allowed && !playing)
            WaitForNextTrack();
        else if (!allowed && playing && !IsFadingOut)
            FadeOut();

        // This comes after the choice above, so a fade begun in this frame already moves. It also
        // overwrites Volume, which is why WaitForNextTrack stops the fade before it sets the full
        // volume.
        if (_volumeFade.Processing)
            Volume = _volumeFade.Update(Clock.Delta);
        if (!allowed)
            _playerStoppedTime = 0;
    }

    protected override void OnPause(bool paused)
    {
        // A return still waiting from before must not release the players after the window has
        // been left again.
        Stop(_resuming);
        if (!paused)
        {
            _resuming = Run(FadeInLater());
            return;
        }

        // Frames go on behind a minimised window, and with them a fade would.
        StopFade();
        if (!MusicAllowed)
            _backgroundSource.Stop();
        SoundPlayer.AllPaused = true;
        Volume = 0;
    }

    private void WaitForNextTrack()
    {
        // With frames of 0.15 seconds the first gives 0.15 and waits, the second gives 0.3 and
        // goes on. The count keeps growing while the players are held or the category is empty, so
        // the track can start as soon as that ends.
        var silence = _playerStoppedTime + Clock.Delta;
        if (silence >= SilenceSeconds && !SoundPlayer.AllPaused && _soundsByCategory?.GetValueOrDefault(BackgroundMusicName) is { Count: > 0 })
        {
            _playerStoppedTime = 0;
            StopFade();
            Volume = MaxVolume;
            if (!_musicIsLoading && PlayMusicAutomatically)
                PlayOneMusicOfCategory(BackgroundMusicName);
        }
        else
            _playerStoppedTime = silence;
    }

    /// <summary>
    /// Starts at the present volume: a fade in caught at 0.4 goes down from 0.4, without a jump.
    /// The player stops only when the fade has ended.
    /// </summary>
    private void FadeOut()
    {
        _volumeFade.OnFinish = () =>
        {
            _volumeFade.OnFinish = null;
            Volume = MaxVolume;
            _backgroundSource.Stop();
        };
        _volumeFade.StartAnimation(FadedOut, Volume, Curve.NonLinear, FadeSeconds);
    }

    private IEnumerator FadeInLater()
    {
        yield return Wait.Seconds(ResumeSeconds);
        // The fade is set up before the players are released, while Volume is still 0 from
        // OnPause, so the music comes back from silence.
        _volumeFade.OnFinish = null;
        _volumeFade.StartAnimation(MaxVolume, 0, Curve.NonLinear, FadeSeconds);
        SoundPlayer.AllPaused = false;
    }

    private void StopFade()
    {
        _volumeFade.OnFinish = null;
        _volumeFade.StopAnimation();
    }

    /// <summary>
    /// Expects an object whose values are lists of file names. Text of another shape leaves an
    /// empty catalogue, a value that is no list gives an empty category, and entries that aren't
    /// strings are dropped. The last indices go too, since they point into the old lists.
    /// </summary>
    private void Reload()
    {
        var external = GetExternalCatalog?.Invoke();
        _useExternalAudio |= external != null;
        _soundsByCategory = [];
        _lastIndices.Clear();
        if (Json.Deserialize(external ?? Resources.Load<string>(Folder + "sounds")) is not Dictionary<string, object?> catalogue)
            return;
        foreach (var (category, files) in catalogue)
            _soundsByCategory[category] = [.. (files as List<object?> ?? []).OfType<string>()];
    }

    private void PickAndPlay(string category, Action<string, string> play)
    {
        if (_soundsByCategory == null)
        {
            Log.Error($"Cant play {category} audio, sounds json doesnt exist");
            return;
        }
        if (_soundsByCategory.GetValueOrDefault(category) is not { Count: > 0 } sounds)
            return;

        // -1 stands for a category from which nothing has been drawn yet. If SkipSound rejects the
        // file, one more draw leaves out that index, and its outcome isn't asked about again.
        var index = RandomWithoutRepeat(sounds.Count, _lastIndices.GetValueOrDefault(category, -1));
        if (SkipSound?.Invoke(category + "/" + sounds[index]) == true)
            index = RandomWithoutRepeat(sounds.Count, index);
        _lastIndices[category] = index;
        play(category, sounds[index]);
    }

    private static int RandomWithoutRepeat(int count, int last)
    {
        if (count == 1 || last < 0)
            return Draw(count);
        // Draws among one fewer and steps over the last index. With 4 sounds and last 1, the draws
        // 0, 1, 2 become 0, 2, 3, each equally likely. A lone sound has to repeat.
        var drawn = Draw(count - 1);
        return drawn >= last ? drawn + 1 : drawn;

        // The generator may answer exactly 1.
        static int Draw(int count) => Math.Min((int)(RandomSource.Value * count), count - 1);
    }

    private void PlayInterfaceSound(string category, string file)
    {
        // While all is held a click would wait, and come late with all the others.
        if (IsSoundsOn?.Invoke() == false || InterfaceVolume == 0 || SoundPlayer.AllPaused)
            return;
        var clip = _useExternalAudio ? GetExternalAssetBundle?.Invoke(file) : Resources.Load<SoundClip>(Folder + category + "/" + file);
        // At an InterfaceVolume of 0.5 the scale is 0.3, and 0.5 times 0.3 is 0.15 again. The
        // check for 0 above keeps this from dividing by zero. CustomVolume is passed on undivided.
        if (clip != null)
            _interfaceSource.PlayOnce(clip, CustomVolume?.Invoke() ?? (VOLUME_SCALE / InterfaceVolume));
    }

    private void PlayMusic(string category, string file)
    {
        if (MusicAllowed)
            Run(LoadMusic(category, file));
    }

    private IEnumerator LoadMusic(string category, string file)
    {
        // Loading may take many frames in which the player is silent and WaitForNextTrack keeps
        // coming round. This flag keeps it from starting a second load.
        _musicIsLoading = true;
        SoundClip? clip;
        if (_useExternalAudio)
            clip = GetExternalAssetBundle?.Invoke(file);
        else
        {
            var load = Resources.LoadAsync<SoundClip>(Folder + category + "/" + file);
            yield return load;
            clip = load.Result;
        }

        _backgroundSource.Clip = clip;
        if (clip != null)
            _backgroundSource.Play();
        else
        {
            // A track that is missing is missing tomorrow too.
            Log.Error($"Audio: the track {category}/{file} can't be loaded");
            _soundsByCategory?.GetValueOrDefault(category)?.Remove(file);
            // Removing a file moves those behind it, so the remembered index would mean another
            // track. Once the list is empty, WaitForNextTrack asks for no more.
            _lastIndices.Remove(category);
        }
        _playerStoppedTime = 0;
        _musicIsLoading = false;
    }
}
