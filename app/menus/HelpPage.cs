/*
 * Shows the help list named by the HelpPageState that SetState receives. That state also keeps the
 * answered question, which HelpMenuController changes through Answered before it calls
 * ResetContent.
 */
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
        // Without a state the value is dropped.
        set => _state?.Answered = value;
    }

    public override void SetState(IPanelState panelState, Action? completion)
    {
        _state = panelState as HelpPageState;
        _list = _state?.List ?? _list;
        // TabName returns _list, so that is set before this call. The base gets null, so that
        // completion runs here, after the title is set.
        base.SetState(panelState, null);
        MenuBar?.Reset(Localization.Localize(_list));
        completion?.Invoke();
    }

    /// <summary>Another question may have its answer.</summary>
    protected override void SetMenuListState(IPanelState panelState)
    {
        // Comes first, so that the base call meets the content of the new state.
        ResetContent();
        base.SetMenuListState(panelState);
    }
}
