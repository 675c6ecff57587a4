using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// What is told about the old day fades out, then the new one is chosen, then its block fades in.
public abstract partial class BaseGridController
{
    private SkyParams _paramsForSelect;
    private float _progress = 1;
    private bool _isChosen = true;

    /// <summary>The day that was chosen, or is about to be.</summary>
    protected SkyParams PendingParams => _isChosen ? SelectedParams : _paramsForSelect;

    /// <summary>For both halves; 0 chooses in the next frame.</summary>
    protected virtual float AnimTime => 0;

    private bool IsSelecting => _progress < 1;

    protected void SelectLater(SkyParams day)
    {
        _paramsForSelect = day;

        // From the same opacity back.
        if (_isChosen)
            (_isChosen, _progress) = (false, IsSelecting ? 1 - _progress : 0);
    }

    /// <summary>1 at rest.</summary>
    protected virtual void ShowBlock(float alpha) { }

    private void Animate()
    {
        if (!IsSelecting)
            return;
        _progress = AnimTime > 0 ? Math.Min(1, _progress + (Clock.Delta / AnimTime)) : 1;
        if (_progress > 0.5f && !_isChosen)
        {
            _isChosen = true;
            UpdateDate(_paramsForSelect);
        }

        ShowBlock(Math.Abs(1 - (2 * _progress)));
    }

    private void EndSelection()
    {
        (_progress, _isChosen) = (1, true);
        ShowBlock(1);
    }
}
