using Ostrel.Service.Core;

namespace Ostrel.NoctovaPro;

/// <summary>The form for the newsletter, open.</summary>
/// <param name="serviceStates">By these the server is asked.</param>
public sealed class EmailSubscriptionState(NavigationSource source, IServiceStates serviceStates) : BasePanelState<NxProEmailSubscriptionView>(source)
{
    public override bool IsModal => true;
    public IServiceStates ServiceStates { get; set; } = serviceStates;
}
