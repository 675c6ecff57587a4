/*
 * Gives SamplePanel the name that it passes on as sender.
 */
namespace Ostrel;

internal sealed class PanelB : SamplePanel
{
    protected override string Title => "Panel B";
}
