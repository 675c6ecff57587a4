namespace Ostrel;

/// <summary>Brings a text along, which the panel shows.</summary>
internal interface ISamplePanelState
{
    string Text { get; set; }
}
