#include "engine/rendering/Graphics.h"

#include <stdexcept>

#include "engine/Text.h"

static GLuint Compile(const char* name, GLenum kind, const std::string& code) {
    GLuint shader = glCreateShader(kind);
    std::string whole = "#version 330 core\n" + code;
    const char* text = whole.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint hasSucceeded = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &hasSucceeded);
    if (hasSucceeded) return shader;
    char message[2000] = "";
    glGetShaderInfoLog(shader, sizeof message, nullptr, message);
    throw std::runtime_error(Text("the shader for ", name, " does not compile: ", message));
}

Program::Program(const char* name, const std::string& vertexCode, const std::string& fragmentCode)
    : id(glCreateProgram()) {
    for (GLuint shader : {Compile(name, GL_VERTEX_SHADER, vertexCode),
                          Compile(name, GL_FRAGMENT_SHADER, fragmentCode)}) {
        glAttachShader(id, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(id);
    GLint hasSucceeded = 0;
    glGetProgramiv(id, GL_LINK_STATUS, &hasSucceeded);
    if (hasSucceeded) return;
    char message[2000] = "";
    glGetProgramInfoLog(id, sizeof message, nullptr, message);
    throw std::runtime_error(Text("the shaders for ", name, " do not link: ", message));
}

Surface::Surface(Kind kind, int width, int height, int samples)
    : width(width), height(height), samples(samples) {
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    if (samples > 1) {
        glGenRenderbuffers(1, &colors);
        glBindRenderbuffer(GL_RENDERBUFFER, colors);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colors);
    } else {
        bool isDepth = kind == Kind::Depths;  // 16 bits are enough for shadows, and quick to read
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexImage2D(GL_TEXTURE_2D, 0, isDepth ? GL_DEPTH_COMPONENT16 : GL_RGBA8, width, height, 0,
                     isDepth ? GL_DEPTH_COMPONENT : GL_RGBA,
                     isDepth ? GL_UNSIGNED_INT : GL_UNSIGNED_BYTE, nullptr);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        if (isDepth)
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glFramebufferTexture2D(GL_FRAMEBUFFER, isDepth ? GL_DEPTH_ATTACHMENT : GL_COLOR_ATTACHMENT0,
                               GL_TEXTURE_2D, texture, 0);
    }
    if (kind == Kind::Depths) {
        glDrawBuffer(GL_NONE);
        glReadBuffer(GL_NONE);
        return;
    }
    glGenRenderbuffers(1, &depth);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    if (samples > 1)
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH_COMPONENT24, width,
                                         height);
    else
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
}

Surface::~Surface() {
    glDeleteFramebuffers(1, &framebuffer);
    glDeleteTextures(1, &texture);
    glDeleteRenderbuffers(1, &depth);
    glDeleteRenderbuffers(1, &colors);
}

// Squaring is close to a screen's gamma, and much cheaper per pixel than the exact power.
Vector3 ToLinear(Color color) {
    return {color.r * color.r, color.g * color.g, color.b * color.b};
}
Color ToScreenColor(Vector3 linear) {
    return {std::sqrt(linear.x), std::sqrt(linear.y), std::sqrt(linear.z)};
}
