/*
 * Holds a page's number; DemoPage.SetState replaces 0 with the next count.
 */
namespace Ostrel.NoctovaPro;

internal sealed class DemoPageState(NavigationSource source) : BasePanelState<DemoPage>(source)
{
    public int Number { get; set; }
}
