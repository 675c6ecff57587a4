namespace Ostrel.Service.Core;

/// <summary>What the servers are told about this device has changed.</summary>
public delegate void StatesUpdatedEventHandler();
