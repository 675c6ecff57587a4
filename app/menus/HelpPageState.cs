namespace Ostrel.NoctovaPro;

/// <summary>A list of the help, open.</summary>
/// <param name="list">Its name in the menu's file, which is the key of its title too.</param>
public sealed class HelpPageState(NavigationSource source, string list) : MenuBaseState<HelpPage>(source, 0)
{
    public string List { get; } = list;

    /// <summary>The question whose answer is shown.</summary>
    public int? Answered { get; set; }

    protected override string Icon => "help";
}
