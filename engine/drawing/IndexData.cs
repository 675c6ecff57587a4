using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>One triangle group of a mesh.</summary>
internal sealed class IndexData() : VertexData<int>(BufferTargetARB.ElementArrayBuffer)
{
    /// <summary>Makes it the index buffer of the vertex array in use.</summary>
    public void Use()
    {
        if (IsChanged)
            Send();
        else
            Bind();
    }
}
