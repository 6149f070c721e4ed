// Thin owners of GPU objects. Include it only from files in this folder.
#pragma once

#include <epoxy/gl.h>

#include <string>
#include <vector>

#include "engine/rendering/Matrix.h"

// A vertex and a fragment shader. Throws with the compiler's message if they don't compile.
class Program {
public:
    Program(const char* name, const std::string& vertexCode, const std::string& fragmentCode);
    ~Program() { glDeleteProgram(id); }
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    void Use() const { glUseProgram(id); }
    // For the program in use; names that it doesn't have are ignored.
    void Set(const char* name, int value) const { glUniform1i(Location(name), value); }
    void Set(const char* name, float value) const { glUniform1f(Location(name), value); }
    void Set(const char* name, Vector2 value) const {
        glUniform2f(Location(name), value.x, value.y);
    }
    void Set(const char* name, Vector3 value) const {
        glUniform3f(Location(name), value.x, value.y, value.z);
    }
    void Set(const char* name, const std::array<float, 4>& value) const {
        glUniform4fv(Location(name), 1, value.data());
    }
    void Set(const char* name, const Matrix& value) const {
        glUniformMatrix4fv(Location(name), 1, GL_FALSE, value.cells.data());
    }

private:
    GLint Location(const char* name) const { return glGetUniformLocation(id, name); }
    GLuint id;
};

// A buffer of vertices or instances that is refilled for every frame.
class StreamBuffer {
public:
    StreamBuffer() { glGenBuffers(1, &id); }
    ~StreamBuffer() { glDeleteBuffers(1, &id); }
    StreamBuffer(const StreamBuffer&) = delete;
    StreamBuffer& operator=(const StreamBuffer&) = delete;

    template <class T>
    void Fill(const std::vector<T>& items) {
        glBindBuffer(GL_ARRAY_BUFFER, id);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(items.size() * sizeof(T)), items.data(),
                     GL_STREAM_DRAW);
    }
    GLuint id = 0;
};

// An offscreen render target: with colours, or with only depth for shadows.
class Surface {
public:
    enum class Kind { Colors, Depths };
    Surface(Kind kind, int width, int height, int samples = 1);
    ~Surface();
    Surface(const Surface&) = delete;
    Surface& operator=(const Surface&) = delete;

    const int width, height, samples;
    GLuint framebuffer = 0, texture = 0;

private:
    GLuint depth = 0, colors = 0;
};

Vector3 ToLinear(Color color);  // light adds up correctly only in linear colours
Color ToScreenColor(Vector3 linear);
