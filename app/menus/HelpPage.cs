namespace Ostrel.NoctovaPro;

/// <summary>One list of the help: whichever the state names.</summary>
public sealed class HelpPage : MenuBase
{
    private string _list = "HELP_FAQ";
    private HelpPageState? _state;

    protected override string TabName => _list;
    protected override string MenuDescription => "menu.json";
    protected override IMenuController MenuControllerInstance => new HelpMenuController(this);

    /// <inheritdoc cref="HelpPageState.Answered"/>
    public int? Answered
    {
        get => _state?.Answered;
        set => _state?.Answered = value;
    }

    public override void SetState(IPanelState panelState, Action? completion)
    {
        var shown = CurrentTab == null ? null : _list;
        _state = panelState as HelpPageState;
        _list = _state?.List ?? _list;
        base.SetState(panelState, null);
        if (shown != null && shown != _list)
            OpenItem(_list, _list, true, true, null, false);
        ResetContent();
        menuBar?.Reset(Localization.Localize(_list));
        completion?.Invoke();
    }
}
