/*
 * Gives SamplePanel the name that it passes on as sender.
 */
namespace Ostrel;

internal sealed class PanelA : SamplePanel
{
    protected override string Title => "Panel A";
}
