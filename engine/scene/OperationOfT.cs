namespace Ostrel;

/// <summary>Work that ends on a later frame with a result, or with none.</summary>
public class Operation<T> : Operation
{
    public T? Result { get; protected internal set; }
}
