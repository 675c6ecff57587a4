using System.Collections;

namespace Ostrel;

/// <summary>Finds out once whether films are shown rightly here: by a short one whose quarters have known colours.</summary>
public static class VideoPlayerHelper
{
    private const string Key = "Ostrel.VideoPlayerHelper.IsSupported";
    private const float Step = 0.5f;
    private const float AllTime = 4;
    private const float Tolerance = 0.2f;

    private static readonly List<Action<bool, bool>> _checkCompletions = [];
    private static bool _isChecking;

    static VideoPlayerHelper() => Engine.OnReset(static () =>
    {
        _checkCompletions.Clear();
        (_isChecking, IsSupported, MakePlayer, TestMovieFileName) = (false, null, null, "Test_Color.mp4");
    });

    /// <summary>None until a check has answered.</summary>
    public static bool? IsSupported { get; set; }
    public static string TestMovieFileName { get; set; } = "Test_Color.mp4";

    /// <summary>Makes a player where there is one.</summary>
    public static Func<IVideoPlayer>? MakePlayer { get; set; }

    private static string PathToTestVideo => Path.Combine(Folders.Content, "Video");

    /// <param name="callback">Whether films are shown; and whether that was found out only now.</param>
    public static void CheckIsSupported(Action<bool, bool>? callback)
    {
        _checkCompletions.Add((isSupported, isAsync) =>
        {
            Analytics.LogEvent("Settings", new Dictionary<string, string?> { ["Id"] = "VideoPlayback", ["Status"] = isSupported.ToString() });
            callback?.Invoke(isSupported, isAsync);
        });
        if (_isChecking)
            return;
        _isChecking = true;
        if (PreferencesEx.HasKey(Key))
            Answer(PreferencesEx.GetInt(Key) != 0, isAsync: false);
        else if (MakePlayer == null)
            Answer(false, isAsync: true);
        else
            Dispatcher.Add(Try(MakePlayer()));
    }

    /// <summary>Red, green and blue nearly agree.</summary>
    public static bool InexactEqual(Color l, Color r) =>
        Math.Abs(l.R - r.R) < Tolerance && Math.Abs(l.G - r.G) < Tolerance && Math.Abs(l.B - r.B) < Tolerance;

    private static IEnumerator Try(IVideoPlayer player)
    {
        player.Failed += static message => Log.Error($"VideoPlayerHelper.AddVideoPlayer: errorReceived: {message}");
        var (isReady, start) = (false, Clock.Real);
        player.Prepare(Path.Combine(PathToTestVideo, TestMovieFileName), () =>
        {
            player.Play();
            isReady = true;
        });
        while (!isReady && Clock.Real - start < AllTime)
            yield return null;
        var isRight = false;
        for (var time = 0f; isReady && time < AllTime && !isRight; time += Step)
        {
            yield return Wait.Seconds(Step);
            isRight = player.Picture is { } picture && HasTestColours(picture);
        }

        player.Dispose();
        PreferencesEx.SetInt(Key, isRight ? 1 : 0);
        PreferencesEx.Save();
        Answer(isRight, isAsync: true);
    }

    private static bool HasTestColours(Texture picture) =>
        InexactEqual(picture.Sample(new(0.25f, 0.25f)), new(0, 0, 1)) && InexactEqual(picture.Sample(new(0.25f, 0.75f)), new(1, 1, 1))
        && InexactEqual(picture.Sample(new(0.75f, 0.25f)), new(0, 1, 0)) && InexactEqual(picture.Sample(new(0.75f, 0.75f)), new(1, 0, 0));

    /// <summary>Whoever asks again from within an answer begins a new check.</summary>
    private static void Answer(bool isSupported, bool isAsync)
    {
        Log.Info($"VideoPlayerHelper.CheckIsSupported: RESULT: {isSupported}");
        (IsSupported, _isChecking) = (isSupported, false);
        var waiting = _checkCompletions.ToArray();
        _checkCompletions.Clear();
        foreach (var completion in waiting)
        {
            try
            {
                completion(isSupported, isAsync);
            }
            catch (Exception e)
            {
                Log.Error($"VideoPlayerHelper: {e}");
            }
        }
    }
}
