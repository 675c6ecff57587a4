namespace Ostrel.Service.Configs;

/// <summary>The block of this tag has come anew.</summary>
public delegate void DataFetchCompletedEventHandler(string tag);
