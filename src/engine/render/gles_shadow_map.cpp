#include "engine/render/gles_shadow_map.h"

namespace kestrova::gles {

constexpr int emptyEdge = 4;  // pixels at each edge that stay empty

void ShadowMap::Begin(int side) {
    if (side != side_) Make(side);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glViewport(0, 0, side, side);
    glDisable(GL_SCISSOR_TEST);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_SCISSOR_TEST);
    glScissor(emptyEdge, emptyEdge, side - 2 * emptyEdge, side - 2 * emptyEdge);
    glFrontFace(GL_CCW);  // the sun's view is not mirrored
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);  // prevents surfaces from shading themselves in stripes
}

void ShadowMap::End() { glDisable(GL_POLYGON_OFFSET_FILL); }

void ShadowMap::Bind() const {
    glActiveTexture(GL_TEXTURE0 + ShadowUnit);
    glBindTexture(GL_TEXTURE_2D, texture_);
}

void ShadowMap::Make(int side) {
    side_ = side;
    glDeleteTextures(1, &texture_);
    glDeleteFramebuffers(1, &frame_);
    glGenTextures(1, &texture_);
    Bind();
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, side, side);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    SetFilter(GL_TEXTURE_2D, GL_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE);
    glGenFramebuffers(1, &frame_);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture_, 0);
    const GLenum none = GL_NONE;
    glDrawBuffers(1, &none);
    glReadBuffer(GL_NONE);
}

}  // namespace kestrova::gles
