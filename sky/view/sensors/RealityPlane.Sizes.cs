/*
 * Chooses the size in which the camera opens and learns from how fast the pictures come. Start has
 * the size chosen and the measurement reset; OnUpdate then adds up the time between pictures, and
 * a rate that is too low or high enough moves the stored index by one. The running picture keeps
 * its size: only the next opening reads the index. Indices count in the list made by Sorted, from
 * few pixels to many.
 */
namespace Ostrel.Orvid;

// A large picture that stutters is worse than a small one: while it runs it is measured, and the next opening begins a size further up or down.
public sealed partial class RealityPlane
{
    private const string CameraResolutionIndexKey = "RealityPlane.CameraResolutionIndex";
    private const int LeastQuality = 10;
    private const float SlowRate = 29;
    private const float FullRate = 29.5f;
    private const float MeasuredSeconds = 5;

    // Webcams give half their pictures in the dark: smaller ones wouldn't come any faster.
    private const int LeastWidth = 640;
    private const int LeastHeight = 480;

    /// <summary>
    /// -1 when no listed size was chosen; then nothing is measured.
    /// </summary>
    private int _currentCamResolutionIndex = -1;
    private int _searchCamResolutionIndex = -1;
    private int _camResolutionsCount;
    /// <summary>
    /// Seconds since the last picture; null before the first, which has no interval behind it.
    /// </summary>
    private float? _camUpdateTime;
    private float _sumCamUpdateTime;
    private int _camFrameCount;
    private bool _suppressCameraResolutionSearch;

    private static CameraSize[] Sorted(IReadOnlyList<CameraSize> sizes)
    {
        var large = sizes.Where(size => size.Width >= LeastWidth && size.Height >= LeastHeight).OrderBy(size => size.Pixels).ToArray();
        return large.Length > 0 ? large : [.. sizes.OrderBy(size => size.Pixels)];
    }

    private (int Width, int Height) ChooseCameraResolutionAndResetSearch(IReadOnlyList<CameraSize>? sizes)
    {
        if (Device.Quality < LeastQuality || sizes is not { Count: > 0 })
        {
            // The indices keep their old values here, so the zero count is what stops the search.
            _camResolutionsCount = 0;
            return _usualSize;
        }

        var sorted = Sorted(sizes);
        int index;
        if (PreferencesEx.HasKey(CameraResolutionIndexKey))
        {
            // The list may have become shorter since the index was stored: 5 with three sizes
            // gives 2.
            index = Math.Clamp(PreferencesEx.GetInt(CameraResolutionIndexKey), 0, sorted.Length - 1);
        }
        else
        {
            var (longer, shorter) = (Math.Max(Screen.Width, Screen.Height), Math.Min(Screen.Width, Screen.Height));
            // The smallest size that covers the screen held sideways; -1 if none does, which leads
            // to the usual size.
            index = Array.FindIndex(sorted, size => size.Width >= longer && size.Height >= shorter);
            if (index >= 0)
                SaveCameraResolutionIndex("ChooseCameraResolutionAndResetSearch", index, sorted.Length);
        }

        (_currentCamResolutionIndex, _searchCamResolutionIndex, _camResolutionsCount) = (index, index, sorted.Length);
        (_sumCamUpdateTime, _camFrameCount, _camUpdateTime) = (0, 0, null);
        return index < 0 ? _usualSize : (sorted[index].Width, sorted[index].Height);
    }

    private void CameraResolutionSearchUpdate(ICameraFeed feed, bool hasCome)
    {
        // CaptureImage sets the flag and only TurnCameraOff clears it, so after a still picture
        // nothing is measured until the next opening.
        if (_suppressCameraResolutionSearch || _currentCamResolutionIndex < 0 || _camResolutionsCount < 1)
            return;
        if (hasCome)
        {
            if (_camUpdateTime is { } since)
                (_sumCamUpdateTime, _camFrameCount) = (_sumCamUpdateTime + since, _camFrameCount + 1);
            _camUpdateTime = 0;
            // The sums run on from the opening, so each judgement is of the average so far. It
            // falls on whole multiples of the requested rate: at 20 pictures a second with 30
            // requested, 5 seconds pass at 100 intervals and the first judgement comes at 120.
            if (_sumCamUpdateTime > MeasuredSeconds && _camFrameCount % feed.RequestedFPS == 0)
                JudgeRate(_camFrameCount / _sumCamUpdateTime);
        }
        if (_camUpdateTime != null)
            _camUpdateTime += Clock.Delta;
    }

    private void JudgeRate(float rate)
    {
        var step = rate < SlowRate ? -1 : rate > FullRate ? 1 : 0;
        // Counts from the size in use, not from the last verdict, so repeated judgements never
        // move further than one step: from 3, a rate of 25 stores 2, and a later 29.8 stores 4.
        var index = Math.Clamp(_currentCamResolutionIndex + step, 0, _camResolutionsCount - 1);
        if (index == _searchCamResolutionIndex)
            return;
        SaveCameraResolutionIndex("CameraResolutionSearchUpdate", index, _camResolutionsCount);
        _searchCamResolutionIndex = index;
    }

    private static void SaveCameraResolutionIndex(string who, int index, int count)
    {
        PreferencesEx.SetInt(CameraResolutionIndexKey, index);
        PreferencesEx.Save();
        Log.Info($"RealityPlane.{who}: update resolution index: {index} / {count}");
    }
}
