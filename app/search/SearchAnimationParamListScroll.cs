using static Ostrel.NoctovaPro.SearchTabControlState;

namespace Ostrel.NoctovaPro;

/// <summary>The place in the list: who goes to the empty field sees the recent things on top, and the others again afterwards.</summary>
/// <remarks>Whoever touches the list meanwhile has it. Results stand where the search has put them.</remarks>
public sealed class SearchAnimationParamListScroll : SearchAnimationParam
{
    private readonly NxProSearchList _list;
    private bool _isGliding;

    public SearchAnimationParamListScroll(NxProSearchList list)
    {
        _list = list;
        list.ListTouched += () => _isGliding = false;
        Set(0, 0, 0);
    }

    protected override float Value
    {
        get => (float)_list.ScrollPosition;
        set
        {
            if (_isGliding && !_list.IsInSearch)
                _list.ScrollToPos(value, animated: false, discrete: false);
        }
    }

    public override void StartAnimation()
    {
        _isGliding = true;
        base.StartAnimation();
    }

    public override void UpdateParam()
    {
        var isReady = _list is { IsInSearch: false, Tab.NumSections: > 1 } && _list.ItemCount(0) > 0 && _list.ItemCount(1) > 0;
        var start = isReady ? _list.GetSectionSpace(0) : 0;
        SetStateValue(FocusNoText, start, true);
        SetStateValue(FocusNoText, start, false);
    }

    public override void FinishAnimation(SearchTabControlState state)
    {
        base.FinishAnimation(state);
        _isGliding = false;
    }

    protected override float GetOffset(SearchTabControlState nextState)
    {
        UpdateParam();
        return base.GetOffset(nextState);
    }
}
