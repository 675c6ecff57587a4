namespace Ostrel.NoctovaPro;

/// <summary>One list of the help: whichever the state names.</summary>
public sealed class HelpPage : MenuBase
{
    private string _list = "HELP_FAQ";

    protected override string TabName => _list;
    protected override string MenuDescription => "menu.json";
    protected override IMenuController MenuControllerInstance => new HelpMenuController(this);

    public override void SetState(IPanelState panelState, Action? completion)
    {
        var shown = CurrentTab == null ? null : _list;
        _list = (panelState as HelpPageState)?.List ?? _list;
        base.SetState(panelState, null);
        if (shown != null && shown != _list)
            OpenItem(_list, _list, true, true, null, false);
        menuBar?.Reset(Localization.Localize(_list));
        completion?.Invoke();
    }
}
