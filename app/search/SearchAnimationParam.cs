using static Ostrel.NoctovaPro.SearchTabControlState;

namespace Ostrel.NoctovaPro;

/// <summary>A figure of a control with its value for each layout, in a tall window and in a wide one.</summary>
public abstract class SearchAnimationParam
{
    private readonly Dictionary<SearchTabControlState, float> _statesPortrait = [];
    private readonly Dictionary<SearchTabControlState, float> _statesLanscape = [];
    private float _startValue;

    /// <summary>Changes that don't glide.</summary>
    public HashSet<(SearchTabControlState PrevState, SearchTabControlState NextState)> SkipStates { get; } = [];

    protected abstract float Value { get; set; }

    /// <summary>The same in both kinds of windows: for the empty field without and with the focus, and with a text.</summary>
    public SearchAnimationParam Set(float noFocus, float focus, float text) => Set(noFocus, focus, text, true).Set(noFocus, focus, text, false);

    public SearchAnimationParam Set(float noFocus, float focus, float text, bool portrait)
    {
        SetStateValue(NoFocusNoText, noFocus, portrait);
        SetStateValue(FocusNoText, focus, portrait);
        SetStateValue(NoFocusText, text, portrait);
        SetStateValue(FocusText, text, portrait);
        return this;
    }

    public void SetStateValue(SearchTabControlState state, float value, bool portrait) => GetStates(portrait)[state] = value;
    public float GetStateValue(SearchTabControlState state) => GetStates(Device.IsPortrait)[state];

    /// <summary>Works out the values that follow from the layout.</summary>
    public virtual void UpdateParam() { }
    public virtual bool HasRoomChanged() => false;
    public virtual void StartAnimation() => _startValue = Value;

    public virtual void Animate(float progress, SearchTabControlState prevState, SearchTabControlState nextState) =>
        Value = _startValue + ((SkipStates.Contains((prevState, nextState)) ? 1 : progress) * GetOffset(nextState));

    public virtual void FinishAnimation(SearchTabControlState state) => Value = GetStateValue(state);
    protected virtual float GetOffset(SearchTabControlState nextState) => GetStateValue(nextState) - _startValue;

    private Dictionary<SearchTabControlState, float> GetStates(bool portrait) => portrait ? _statesPortrait : _statesLanscape;
}
