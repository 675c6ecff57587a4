using System.Text.Json.Nodes;

namespace Ostrel.Service.Configs;

/// <summary>The blocks of configuration that the server has for this program, each under its tag.</summary>
public interface IConfigDataProvider
{
    /// <summary>Null before it came.</summary>
    JsonNode? Data(string tag);

    event DataFetchCompletedEventHandler? DataFetchCompleted;
}
